/*
 * Draws the settings group for the cash drawer, reading the stored `cajon` settings and sending
 * each change back through `ajustar`. With the drawer switched off just the switch is shown. With
 * it on, `via` decides what else is asked: a port and speed when it is 'serie', or the opening
 * signal for the other route. The cash rule and the test button follow in both cases.
 */
import type { PuertoClasificado } from '../../../../base/tipos/aparatos.ts';
import {
  type AjustesCajon as Ajustes,
  ajustarAparato,
  useAjustesAparatos,
} from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Interruptor } from '../../../componentes/controles/Interruptor.tsx';
import { AbrirConEfectivo } from './AlCobrarAparatos.tsx';
import { CONEXIONES_DE_CAJON, SENALES_DE_CAJON } from './aparatos.datos.ts';
import { OpcionesAparato, SelectorDeBaudios, SelectorDePuerto } from './controles.tsx';
import { ProbarCajon } from './ProbarCajon.tsx';

const ajustar = (cambios: Partial<Ajustes>) => ajustarAparato('cajon', cambios);

/**
 * `puertos` matters just for the 'serie' route, where it fills the port list; the other route
 * never looks at it.
 */
export function AjustesCajon({ puertos }: { puertos: readonly PuertoClasificado[] }) {
  // `com` and `baudios` on one side and `pin` on the other are separate fields, and changing `via`
  // sends `via` alone. This component therefore does not clear the values of the route that is
  // left.
  const { cajon } = useAjustesAparatos();
  return (
    <GrupoDeAjustes
      titulo="Cajón de dinero"
      ayuda="Casi todos los cajones se enchufan a la ticketera con un cable parecido al del teléfono, y es la ticketera la que los abre. Si el tuyo va directo a la computadora, elige «A la computadora»."
    >
      <FilaDeAjuste titulo="Usar un cajón de dinero" sub="Tarvi lo abre al cobrar">
        <Interruptor
          etiqueta="Usar un cajón de dinero"
          on={cajon.activo}
          onChange={(activo) => ajustar({ activo })}
        />
      </FilaDeAjuste>
      {cajon.activo && (
        <>
          <FilaDeAjuste titulo="Dónde va conectado" apilado>
            <OpcionesAparato
              nombre="Dónde va conectado el cajón"
              opciones={CONEXIONES_DE_CAJON}
              valor={cajon.via}
              alElegir={(via) => ajustar({ via })}
            />
          </FilaDeAjuste>
          {cajon.via === 'serie' ? (
            <>
              <FilaDeAjuste titulo="Puerto">
                <SelectorDePuerto valor={cajon.com} puertos={puertos} alElegir={(com) => ajustar({ com })} />
              </FilaDeAjuste>
              <FilaDeAjuste titulo="Velocidad">
                <SelectorDeBaudios valor={cajon.baudios} alElegir={(baudios) => ajustar({ baudios })} />
              </FilaDeAjuste>
            </>
          ) : (
            <FilaDeAjuste titulo="Señal de apertura" apilado>
              <OpcionesAparato
                nombre="Señal de apertura"
                opciones={SENALES_DE_CAJON}
                valor={cajon.pin}
                alElegir={(pin) => ajustar({ pin })}
                tres
              />
            </FilaDeAjuste>
          )}
          <AbrirConEfectivo titulo="Abrirlo cuando entra o sale efectivo" />
          <ProbarCajon />
        </>
      )}
    </GrupoDeAjustes>
  );
}
