/*
 * Shows the connection fields that match how the receipt printer is attached: address and port on
 * the network, the installed printer under Windows, or port and speed on a serial link. Changes
 * are saved through `ajustar`, and the lists of printers and ports come from `hallados`. The
 * network branch can also check whether the address answers, and forgets that answer when the
 * address or port is saved again.
 */
import type { HallazgoAparatos } from '../../../../base/tipos/aparatos.ts';
import {
  type AjustesTicketera,
  ajustarAparato,
  mensajeDeAparato,
  probarDireccion,
} from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Interruptor } from '../../../componentes/controles/Interruptor.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { CampoTextoAjuste, conElQueFalta, SelectorDeBaudios, SelectorDePuerto } from './controles.tsx';
import { usePrueba } from './pruebas.tsx';

const ajustar = (cambios: Partial<AjustesTicketera>) => ajustarAparato('ticketera', cambios);

interface Propiedades {
  ticketera: AjustesTicketera;
  /**
   * Null while there are no search findings; the lists are then treated as empty instead of
   * failing.
   */
  hallados: HallazgoAparatos | null;
}

/** Lo que hay que decir según cómo está conectada. */
export function ConexionDeTicketera({ ticketera, hallados }: Propiedades) {
  if (ticketera.conexion === 'red') return <PorRed ticketera={ticketera} />;
  if (ticketera.conexion === 'windows') return <PorWindows ticketera={ticketera} hallados={hallados} />;
  // The serial fields are what remains after 'red' and 'windows', so a new kind of connection
  // would land here unless it gets its own branch above.
  return (
    <>
      <FilaDeAjuste titulo="Puerto" sub="El Bluetooth emparejado y el cable serie aparecen aquí">
        <SelectorDePuerto
          valor={ticketera.com}
          puertos={hallados?.puertos ?? []}
          alElegir={(com) => ajustar({ com })}
        />
      </FilaDeAjuste>
      <FilaDeAjuste titulo="Velocidad" sub="La que dice el manual; casi siempre 9600">
        <SelectorDeBaudios valor={ticketera.baudios} alElegir={(baudios) => ajustar({ baudios })} />
      </FilaDeAjuste>
    </>
  );
}

function PorWindows({ ticketera, hallados }: Propiedades) {
  // The default mark goes just in the label. The value stays the exact printer name, since that is
  // what gets saved: "POS-58" may read "POS-58 (predeterminada)" but is stored as "POS-58".
  const instaladas = (hallados?.impresoras ?? []).map(({ nombre, predeterminada }) => ({
    value: nombre,
    label: predeterminada ? `${nombre} (predeterminada)` : nombre,
  }));
  // The saved printer is passed to conElQueFalta along with the installed ones. The selector is
  // disabled just when both are lacking, so with an empty list a printer chosen earlier can still
  // be seen.
  return (
    <>
      <FilaDeAjuste titulo="Impresora" sub="Las que Windows tiene instaladas">
        <Selector
          etiqueta="Impresora"
          value={ticketera.impresora}
          opciones={conElQueFalta(instaladas, ticketera.impresora)}
          placeholder={instaladas.length ? 'Elige la impresora…' : 'No se encontró ninguna'}
          disabled={!instaladas.length && !ticketera.impresora}
          ancho={300}
          onChange={(impresora) => ajustar({ impresora })}
        />
      </FilaDeAjuste>
      <FilaDeAjuste
        titulo="Dibujar el ticket con Windows"
        sub="Enciéndelo si la prueba no sale o tu impresora no es de tickets"
        ayuda={
          <>
            <p>
              Apagado, Tarvi le habla directo a la ticketera: sale más rápido, corta el papel y puede abrir el
              cajón.
            </p>
            <p>
              Encendido, el ticket lo dibuja el controlador de Windows. Funciona con cualquier impresora
              instalada, pero Tarvi ya no puede abrir el cajón por ella.
            </p>
          </>
        }
      >
        <Interruptor
          etiqueta="Dibujar el ticket con Windows"
          on={ticketera.grafico}
          onChange={(grafico) => ajustar({ grafico })}
        />
      </FilaDeAjuste>
    </>
  );
}

function PorRed({ ticketera: { host, puerto } }: { ticketera: AjustesTicketera }) {
  // Tests the host and port of the current render, that is, the saved values and not text still
  // being typed. A good result turns the button into "Responde (12 ms)" when `ms` is 12; a failed
  // one appears as a notice on the port row.
  const { ocupado, resultado, correr, olvidar } = usePrueba(() =>
    probarDireccion({ tipo: 'red', host, puerto }),
  );
  return (
    <>
      <FilaDeAjuste titulo="Dirección en tu red" sub="Por ejemplo 192.168.1.50">
        <CampoTextoAjuste
          aria-label="Dirección en tu red"
          ancho={200}
          placeholder="192.168.1.50"
          spellCheck={false}
          valor={host}
          alGuardar={(texto) => {
            // The last result belongs to the old address. Kept on screen, it would say that the
            // new one answers before it has been tried.
            olvidar();
            ajustar({ host: texto.trim() });
          }}
        />
      </FilaDeAjuste>
      <FilaDeAjuste
        titulo="Puerto"
        sub="Casi siempre es 9100"
        aviso={resultado && !resultado.ok && mensajeDeAparato(resultado)}
      >
        <div className="apa-botones">
          <CampoTextoAjuste
            aria-label="Puerto"
            ancho={84}
            inputMode="numeric"
            valor={String(puerto)}
            alGuardar={(texto) => {
              // The same holds for the port: an answer on 9100 says nothing about another port of
              // the same printer.
              olvidar();
              ajustar({ puerto: Number(texto) });
            }}
          />
          <Boton ocupado={ocupado} disabled={!host} onClick={correr}>
            {resultado?.ok ? `Responde (${resultado.ms} ms)` : '¿Responde?'}
          </Boton>
        </div>
      </FilaDeAjuste>
    </>
  );
}
