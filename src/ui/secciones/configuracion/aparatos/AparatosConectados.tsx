import { useAjustesAparatos } from '../../../../state/aparatos';
import { FilaDeAjuste } from '../../../piezas/controles/Ajustes';
import { Ficha } from '../../../piezas/controles/Ficha';
import { describirConexion } from './frases';
import { ProbarBascula } from './ProbarBascula';
import { ProbarCajon } from './ProbarCajon';
import { ProbarTicketera } from './ProbarTicketera';

/** Lo que ya estaba puesto, con su prueba a la mano. */
export function AparatosConectados() {
  const { ticketera, cajon, bascula } = useAjustesAparatos();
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
