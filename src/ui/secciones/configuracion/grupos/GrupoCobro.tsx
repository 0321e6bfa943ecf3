/*
 * Draws three groups of till settings: payment methods, rounding to the peso, and hiding costs.
 * Each reads its values from the draft b and reports a change through set with section, field and
 * new value, so no state is kept here. The switches send booleans, but the number field sends the
 * typed text, which is why the rounding group turns it back into a number before using it in its
 * explanation.
 */
import { aCentavos, aPesos } from '../../../../base/dinero.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import { CONFIG_INICIAL } from '../../../../reglas/configuracion/ajustes.datos.ts';
import { numeroO } from '../../../../reglas/configuracion/borrador.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { Interruptor } from '../../../componentes/controles/Interruptor.tsx';
import { CampoCifra } from '../CampoCifra.tsx';
import type { PropiedadesDeApartado } from './tipos.ts';

/** Lo que el mostrador ofrece al cobrar y lo que deja ver. */
export const GrupoCobro = (apartado: PropiedadesDeApartado) => (
  <>
    <GrupoFormasDePago {...apartado} />
    <GrupoRedondeo {...apartado} />
    <GrupoModoDiscreto {...apartado} />
  </>
);

/**
 * Both switches write to the pos section of the draft. Boolean() shows an unset flag as off, so
 * the switch always gets a definite value.
 */
const GrupoFormasDePago = ({ b: { pos }, set }: PropiedadesDeApartado) => (
  <GrupoDeAjustes
    titulo="Cómo te pueden pagar"
    ayuda={
      <>
        Los botones que aparecen al cobrar. Apagado, el botón desaparece: muchas tienditas no tienen terminal,
        y ese botón es un clic de más y un cobro mal clasificado que después descuadra el corte.
        <NotaDeEfecto>
          El efectivo y el fiado no se apagan: uno es la caja y el otro es la libreta entera. Y{' '}
          <strong>lo ya cobrado no se borra</strong>: si hoy cobraste con tarjeta y luego la apagas, el corte
          de hoy sigue enseñando ese renglón — tiene que poder explicar de dónde salió cada peso.
        </NotaDeEfecto>
      </>
    }
  >
    <FilaDeAjuste titulo="Tarjeta" sub="Aparece el botón de tarjeta al cobrar">
      <Interruptor
        on={Boolean(pos.aceptaTarjeta)}
        onChange={(on) => set('pos', 'aceptaTarjeta', on)}
        etiqueta="Aceptas tarjeta"
      />
    </FilaDeAjuste>
    <FilaDeAjuste titulo="Transferencia" sub="Aparece el botón de transferencia al cobrar">
      <Interruptor
        on={Boolean(pos.aceptaTransferencia)}
        onChange={(on) => set('pos', 'aceptaTransferencia', on)}
        etiqueta="Aceptas transferencia"
      />
    </FilaDeAjuste>
  </GrupoDeAjustes>
);

/**
 * The threshold field stays editable whether or not automatic rounding is on; nothing here ties
 * one setting to the other.
 */
function GrupoRedondeo({ b: { pos }, set, guardado }: PropiedadesDeApartado) {
  // Covers a threshold that may be missing: it is the last fallback for the help text, and the
  // field's own value when the draft has none.
  const deFabrica = CONFIG_INICIAL.pos.redondeoUmbral;
  // The help needs a number even while the field is half typed, so the saved threshold goes along
  // as the fallback. The sample ticket is added up in centavos: with 50, 9400 + 50 = 9450, shown
  // as $94.50. Within the field's range of 1 to 99 the ticket runs from $94.01 to $94.99, which is
  // why the text can name a fixed $95.00 as the amount charged.
  const umbral = numeroO(pos.redondeoUmbral, guardado.pos.redondeoUmbral ?? deFabrica);
  return (
    <GrupoDeAjustes titulo="El redondeo al peso">
      <FilaDeAjuste
        titulo="Redondear al peso"
        sub="Cada cobro empieza ya redondeado. Apagado, el botón sigue en el cobro"
        ayuda={
          <>
            Con los centavos por debajo de {umbral}¢ no se toca nada; desde ahí se sube al peso siguiente: un
            ticket de {formatearPesos(aPesos(aCentavos(94) + umbral))} se cobra en <strong>$95.00</strong>.
            Nunca baja.
            <NotaDeEfecto>
              Viene apagado: cobrar de más sin que lo pidas no es una decisión que tome el sistema por ti.
              Apagado, el botón «Redondear» sigue en la ventana de cobro para usarlo cuando convenga.
            </NotaDeEfecto>
          </>
        }
      >
        <Interruptor
          on={Boolean(pos.redondeoAuto)}
          onChange={(on) => set('pos', 'redondeoAuto', on)}
          etiqueta="Redondear al peso"
        />
      </FilaDeAjuste>
      <FilaDeAjuste titulo="Desde cuántos centavos" sub="De 1 a 99. Con 50, $94.50 se cobra en $95.00">
        <CampoCifra
          etiqueta="Desde cuántos centavos"
          value={pos.redondeoUmbral ?? deFabrica}
          onChange={(texto) => set('pos', 'redondeoUmbral', texto)}
          min={1}
          max={99}
          sufijo="¢"
        />
      </FilaDeAjuste>
    </GrupoDeAjustes>
  );
}

/**
 * The explanation is chosen from the draft and not from guardado, so it describes the switch as it
 * stands on screen: what is hidden when on, when to turn it on when off.
 */
const GrupoModoDiscreto = ({ b: { ui }, set }: PropiedadesDeApartado) => (
  <GrupoDeAjustes titulo="Privacidad en el mostrador">
    <FilaDeAjuste
      titulo="Modo discreto"
      sub="Tapa costos, márgenes y ganancias con «•••»"
      ayuda={
        <>
          {ui.modoDiscreto
            ? 'En el punto de venta, el inventario y los reportes, los costos, los márgenes y las ganancias salen como «•••». Es solo lo que se ve: por debajo todo se sigue sumando igual, y apagarlo los vuelve a enseñar al instante.'
            : 'Enciéndelo cuando el mostrador se vea desde la calle o mientras está el proveedor enfrente. No cambia ni un dato: solo deja de enseñar lo que te cuesta y lo que te deja.'}
          <NotaDeEfecto>
            Lo que <strong>no</strong> tapa: el precio al público —ese ya está en la etiqueta del estante— ni
            el «debería haber en el cajón», que no es una ganancia sino contra lo que cuadras la caja.
          </NotaDeEfecto>
        </>
      }
    >
      <Interruptor
        on={Boolean(ui.modoDiscreto)}
        onChange={(on) => set('ui', 'modoDiscreto', on)}
        etiqueta="Modo discreto"
      />
    </FilaDeAjuste>
  </GrupoDeAjustes>
);
