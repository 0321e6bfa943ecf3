/*
 * Draws the cash drawer settings: the usual opening fund, the blind count, and which bills and
 * coins are counted. Values come from the draft and each change goes back through set under
 * 'caja', so this code stores nothing itself. The fund is kept as typed text and converted just
 * for the help note. A denominations value that isn't an array is treated as an empty list, which
 * lets Denominaciones work with an array in every case.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Pesos } from '../../../../base/tipos/comunes.ts';
import { numeroO } from '../../../../reglas/configuracion/borrador.ts';
import { DENOMINACIONES, etiquetaDenominacion } from '../../../../reglas/configuracion/denominaciones.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { Interruptor } from '../../../componentes/controles/Interruptor.tsx';
import { CampoMonto } from '../CampoCifra.tsx';
import type { PropiedadesDeApartado } from './tipos.ts';

/** Con cuánto se abre el cajón y cómo se cuenta al cerrar. */
export const GrupoCaja = ({ b: { caja }, set }: PropiedadesDeApartado) => (
  <GrupoDeAjustes titulo="El cajón">
    <FilaDeAjuste
      titulo="Tu fondo de siempre"
      sub="El cambio chico con el que arrancas el día"
      ayuda={<ConCuantoAbre fondo={numeroO(caja.fondoBase, 0)} />}
    >
      <CampoMonto
        etiqueta="Tu fondo de siempre"
        value={caja.fondoBase}
        onChange={(texto) => set('caja', 'fondoBase', texto)}
        min={0}
        max={100_000}
      />
    </FilaDeAjuste>
    <FilaDeAjuste
      titulo="Corte a ciegas"
      sub="Contar el cajón sin ver cuánto debería haber"
      aviso={caja.corteCiego && 'Un corte contado a ciegas queda cerrado y ya no se puede corregir.'}
      ayuda={<AyudaDelCorteCiego encendido={Boolean(caja.corteCiego)} />}
    >
      <Interruptor
        on={Boolean(caja.corteCiego)}
        onChange={(on) => set('caja', 'corteCiego', on)}
        etiqueta="Corte a ciegas"
      />
    </FilaDeAjuste>
    <Denominaciones
      elegidas={Array.isArray(caja.denominaciones) ? caja.denominaciones : []}
      alCambiar={(valores) => set('caja', 'denominaciones', valores)}
    />
  </GrupoDeAjustes>
);

/**
 * Tells the shopkeeper which amount the next opening will offer. The usual fund is what counts
 * until some cut has recorded cash left in the drawer.
 */
function ConCuantoAbre({ fondo }: { fondo: Pesos }) {
  // Takes the first cut in the list with a recorded queda, skipping those without one. The wording
  // "último cierre" depends on cortes running from newest to oldest.
  const ultimo = useStore((t) => t.cortes.find(({ queda }) => queda != null)?.queda);
  // The loose comparison catches null and undefined but lets 0 through: a drawer left empty is a
  // real amount and is shown as such, not as "never closed".
  if (ultimo == null)
    return (
      <NotaDeEfecto>
        Todavía no has cerrado ninguna caja, así que la próxima apertura arrancará con los{' '}
        {formatearPesos(fondo)}. A partir del primer cierre mandará lo que de verdad quede en el cajón.
      </NotaDeEfecto>
    );
  return (
    <NotaDeEfecto>
      La próxima apertura te va a ofrecer <strong>{formatearPesos(ultimo)}</strong>, que es lo que de verdad
      se dejó en el cajón en el último cierre. Tu fondo de siempre queda como el otro botón de la ventana:
      dinero contado le gana a dinero recordado.
    </NotaDeEfecto>
  );
}

/**
 * One flag picks the explanation, the advice and the tone together, so they can't contradict the
 * switch beside them.
 */
const AyudaDelCorteCiego = ({ encendido }: { encendido: boolean }) => (
  <>
    {encendido
      ? 'Quien cierre la caja cuenta el cajón y declara el total sin ver cuánto debería haber. La diferencia queda anotada en el corte para que tú la revises. '
      : 'Al cerrar se ve cuánto debería haber en el cajón y el sistema compara solo. '}
    <strong>No es lo mismo que tapar las cifras.</strong> El modo discreto es privacidad visual y se apaga en
    cuanto el cliente se va; esto cambia el flujo del corte y deja cortes que ya no se pueden corregir — tiene
    que ser así, porque poder editarlo después haría inútil haberlo contado sin ver.
    <NotaDeEfecto tono={encendido ? 'warn' : undefined}>
      {encendido
        ? 'Si eres tú quien cierra todos los días, esto te estorba más de lo que te sirve.'
        : 'Enciéndelo cuando cierre alguien más: si al cajero se le enseña «deberían ser $659», puede contar $859, declarar $659 y quedarse la diferencia sin que el faltante aparezca nunca.'}
    </NotaDeEfecto>
  </>
);

/**
 * alCambiar receives the whole new list, not the value that was toggled, and it replaces the one
 * in the draft.
 */
interface PropiedadesDeDenominaciones {
  elegidas: readonly Pesos[];
  alCambiar: (valores: Pesos[]) => void;
}

function Denominaciones({ elegidas, alCambiar }: PropiedadesDeDenominaciones) {
  // Derived on each render from the full catalogue, so the warning and its list of names follow
  // the buttons without state of their own.
  const apagadas = DENOMINACIONES.filter(({ valor }) => !elegidas.includes(valor));
  // Adds or removes one value and keeps the list from largest to smallest. With [500, 100],
  // toggling 200 gives [500, 200, 100], and toggling it again returns [500, 100]. Both branches
  // build a new array, so sorting doesn't touch the one received as a prop. The numeric comparison
  // matters: the default sort compares as text and would put 1000 before 200.
  const alternar = (valor: Pesos) =>
    alCambiar(
      elegidas.includes(valor)
        ? elegidas.filter((otro) => otro !== valor)
        : [...elegidas, valor].sort((a, b) => b - a),
    );
  return (
    <FilaDeAjuste
      titulo="Qué billetes y monedas cuentas"
      sub="Apaga los que nunca ves: cada uno es un renglón menos en el arqueo"
      apilado
      ayuda={
        apagadas.length === 0 ? (
          <NotaDeEfecto>
            Cuentas las {DENOMINACIONES.length} denominaciones. Ninguna se queda fuera del arqueo.
          </NotaDeEfecto>
        ) : (
          <NotaDeEfecto tono="warn">
            El arqueo va a pedir <strong>{elegidas.length}</strong> montones en vez de {DENOMINACIONES.length}
            . Lo apagado ({apagadas.map(({ valor }) => etiquetaDenominacion(valor)).join(', ')}){' '}
            <strong>deja de sumar al total contado</strong>, así que si un día aparece uno, cuéntalo con el
            corte rápido o vuelve a encenderlo aquí.
          </NotaDeEfecto>
        )
      }
    >
      <div className="cfg-denominaciones">
        {DENOMINACIONES.map(({ valor, tipo }) => {
          const puesta = elegidas.includes(valor);
          // Locks the only denomination still on, so these buttons can't empty the list. With
          // [50], the 50 is disabled and the rest stay clickable; adding 20 unlocks it. If the
          // list arrives empty, no button is locked and the first click starts it.
          const laUltima = puesta && elegidas.length === 1;
          return (
            <button
              key={valor}
              type="button"
              className="cfg-denominacion"
              data-billete={tipo === 'billete' ? valor : undefined}
              aria-pressed={puesta}
              disabled={laUltima}
              title={laUltima ? 'Tiene que quedar al menos una' : undefined}
              onClick={() => alternar(valor)}
            >
              {etiquetaDenominacion(valor)}
            </button>
          );
        })}
      </div>
    </FilaDeAjuste>
  );
}
