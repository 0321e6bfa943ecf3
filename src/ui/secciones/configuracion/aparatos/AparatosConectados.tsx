/*
 * Lists the devices that are switched on in the settings, each with its test control, and shows
 * nothing for those switched off. The drawer has no row of its own here, just its test.
 */
import { useAjustesAparatos } from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste } from '../../../componentes/controles/Ajustes.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { describirConexion } from './frases.ts';
import { ProbarBascula } from './ProbarBascula.tsx';
import { ProbarCajon } from './ProbarCajon.tsx';
import { ProbarTicketera } from './ProbarTicketera.tsx';

/** Lo que ya estaba puesto, con su prueba a la mano. */
export function AparatosConectados() {
  const { ticketera, cajon, bascula } = useAjustesAparatos();
  // The scale is described by its address when `conexion` is 'red' and by its serial port
  // otherwise, matching the field its settings ask for.
  return (
    <>
      {ticketera.activa && (
        <>
          <FilaDeAjuste titulo="Tu ticketera" sub={describirConexion(ticketera)}>
            <Ficha tono="ok">Conectada</Ficha>
          </FilaDeAjuste>
          <ProbarTicketera />
        </>
      )}
      {cajon.activo && <ProbarCajon />}
      {bascula.activa && (
        <>
          <FilaDeAjuste
            titulo="Tu báscula"
            sub={`En ${bascula.conexion === 'red' ? bascula.host : bascula.com}`}
          >
            <Ficha tono="ok">Conectada</Ficha>
          </FilaDeAjuste>
          <ProbarBascula />
        </>
      )}
    </>
  );
}
