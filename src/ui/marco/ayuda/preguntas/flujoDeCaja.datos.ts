/*
 * Supplies the fixed help text for the cash flow section, with plain strings as answers.
 */
import type { PreguntasDeSeccion } from './tipos.ts';

/**
 * Reaches the section through the key 'flujo-caja', which is shorter than this constant's name and
 * must be used as written. The answers build on one idea: the count is compared with what the
 * drawer should hold, so money taken out has to be recorded to lower that expected figure. Taking
 * out 200 unrecorded would make the count fall 200 short. «Abrir caja» is also quoted in the point
 * of sale answers.
 */
export const PREGUNTAS_DE_FLUJO_DE_CAJA: PreguntasDeSeccion = {
  titulo: 'Flujo de caja',
  tips: [
    {
      q: '¿Qué es el corte de caja?',
      a: 'Contar el dinero del cajón al terminar el turno y compararlo con lo que debería haber. Tarvi te dice si cuadró, faltó o sobró.',
    },
    {
      q: '¿Cómo abro la caja?',
      a: 'En «Corte de caja» toca «Abrir caja» y escribe con cuánto efectivo empiezas. Desde ahí ya se puede cobrar.',
    },
    {
      q: '¿Cómo la cierro?',
      a: 'Toca «Hacer corte», cuenta los billetes y las monedas, y elige cuánto se queda para mañana. El corte se guarda en «Cortes anteriores».',
    },
    {
      q: '¿Cómo anoto un gasto?',
      a: 'En «Gastos e ingresos» toca «Registrar gasto», escribe cuánto fue y elige de qué. Se resta de tu ganancia.',
    },
    {
      q: '¿Qué es un gasto que se repite?',
      a: 'El que pagas cada semana o cada mes, como la renta. Al registrarlo elige «Se repite» y di cada cuánto: Tarvi lo cuenta solo en cada fecha.',
    },
    {
      q: '¿Cómo saco dinero del cajón?',
      a: 'Toca «Sacar dinero» y di para qué: un pago, un gasto o un retiro tuyo. Baja lo que debería haber, y por eso el corte sigue cuadrando.',
    },
    {
      q: '¿Qué son los movimientos?',
      a: 'Todo lo que le pasó a tu mercancía: lo que entró, las mermas, los cambios de precio y quién los hizo. En la pestaña «Movimientos» puedes dejar solo un tipo.',
    },
    {
      q: '¿Por qué no me cuadra el corte?',
      a: 'Casi siempre porque alguien sacó o metió dinero sin anotarlo, o dio mal un cambio. Revisa «De dónde sale ese número»; si te equivocaste al contar, toca «Corregir» en ese corte.',
    },
  ],
};
