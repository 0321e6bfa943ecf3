/*
 * Turns a corte into a verdict and shows expected, counted and difference, with advice when they
 * do not match. The verdict picks fixed texts from one table; whether another register may still
 * send operations then decides if the wording asks to wait. The figures block can be used by
 * itself, and the window for a corte just made wraps it with a title from the same table.
 */
import { formatearHora, formatearPesos, horaVistaDesde } from '../../../base/formatos.ts';
import type { Corte } from '../../../base/tipos/caja.ts';
import { type Veredicto, veredictoDelCorte } from '../../../reglas/caja/cierre.ts';
import { puedeLlegarMas } from '../../../reglas/ventas/otraCaja.ts';
import { computadorasVistas, dispositivoLocal } from '../../../state/dispositivos/dispositivosTienda.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useValorVivo } from '../../../state/valorVivo.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { CifrasDeCuenta } from '../../componentes/datos/CifrasDeCuenta.tsx';
import type { TonoDeCifra } from '../../componentes/dinero/Cifra.tsx';
import { IconAlert, IconBook, IconInfo } from '../../componentes/iconos/iconos.ts';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { BotonImprimirCorte } from './BotonImprimirCorte.tsx';
import { LlegoDespues } from './LlegoDespues.tsx';
import { inicioDelCorte } from './textosDelCorte.ts';
import './Caja.css';
import './ResultadoDeCorte.css';

/**
 * The texts for one verdict; the optional fields decide which parts are drawn.
 */
interface Dictamen {
  /**
   * Title of the result window.
   */
  titulo: string;
  /**
   * Label of the difference figure.
   */
  nombre: string;
  /**
   * Left out for a surplus, whose figure gets no tone of its own.
   */
  tono?: TonoDeCifra;
  /**
   * Caption under the difference, replaced by the one in siPuedeLlegarMas when that applies.
   */
  pie: string;
  /**
   * Without it the advice paragraph is not drawn. The verbo goes before the amount and the texto
   * after it.
   */
  consejo?: { verbo: string; texto: string };
  /** Lo que cambia cuando una caja sin internet puede explicarlo. */
  siPuedeLlegarMas?: { pie: string; espera: string };
}

/**
 * Typing it by Veredicto makes a new verdict fail to compile until its texts are added. 'cuadra'
 * has neither consejo nor siPuedeLlegarMas, so an exact count gets no advice.
 */
const DICTAMENES: Record<Veredicto, Dictamen> = {
  cuadra: {
    titulo: 'Cuadró exacto',
    nombre: 'Cuadró',
    tono: 'pos',
    pie: 'El cajón tiene exactamente lo que debía tener.',
  },
  falta: {
    titulo: 'Falta dinero en el cajón',
    nombre: 'Faltante',
    tono: 'neg',
    pie: 'Hay menos dinero del que debería. Revísalo hoy mismo.',
    consejo: {
      verbo: 'Faltan',
      texto: 'Antes de pensar en lo peor: revisa si diste mal un cambio o si una salida no se registró.',
    },
    siPuedeLlegarMas: {
      pie: 'Hay menos dinero del que debería.',
      // Una venta haría más grande el faltante.
      espera:
        'Si una caja pagó o devolvió algo sin internet, espera a que llegue: puede explicar la diferencia.',
    },
  },
  sobra: {
    titulo: 'Sobra dinero en el cajón',
    nombre: 'Sobrante',
    pie: 'Hay más dinero del que debería: casi siempre es una venta sin registrar.',
    consejo: {
      verbo: 'Sobran',
      texto: 'Revisa si se cobró algo sin marcarlo en el sistema o si una entrada no se registró.',
    },
    siPuedeLlegarMas: {
      pie: 'Hay más dinero del que debería.',
      espera:
        'Si una caja vendió sin internet, espera a que lleguen sus ventas: pueden explicar la diferencia.',
    },
  },
};

/** Lo que debía haber contra lo que se contó. */
export function ResultadoDelArqueo({ corte }: { corte: Corte }) {
  const veredicto = veredictoDelCorte(corte);
  const { nombre, tono, pie, consejo, siPuedeLlegarMas } = DICTAMENES[veredicto];
  // The current time is one of the inputs to puedeLlegarMas, so the answer can change while the
  // result is on screen.
  const ahora = useAhora();
  const estaCaja = dispositivoLocal(tiendaGuardada())?.id ?? '';
  const computadoras = useValorVivo(computadorasVistas);
  // Reads ventas through the store, so newly arrived sales make this be worked out again.
  const puede = useStore(({ ventas }) => puedeLlegarMas(corte, { computadoras, ventas }, estaCaja, ahora));
  // Holds the alternative texts or something falsy. An exact count has none, so it stays falsy
  // even when more could arrive.
  const enCamino = puede && siPuedeLlegarMas;
  // The sign is dropped because the verb carries it: -70 reads 'Faltan $70.00' and 70 reads
  // 'Sobran $70.00'.
  const diferencia = formatearPesos(Math.abs(corte.diferencia));
  // Drawn only inside the advice, so the info icon is seen for a surplus and not for an exact
  // count.
  const Dibujo = veredicto === 'falta' ? IconAlert : IconInfo;
  // With enCamino the softer caption replaces the usual one, while the waiting advice is added
  // before the usual advice, not in its place.
  return (
    <>
      <CifrasDeCuenta
        cifras={[
          { nombre: 'Debería haber', valor: formatearPesos(corte.esperado) },
          { nombre: 'Contaste', valor: formatearPesos(corte.contado) },
          { nombre, valor: diferencia, tono, nota: enCamino ? enCamino.pie : pie },
        ]}
      />
      <LlegoDespues corte={corte} />
      {consejo && (
        <p className="corte-consejo" data-veredicto={veredicto}>
          <Dibujo size={18} />
          <span>
            {consejo.verbo} {diferencia} en el cajón.{' '}
            <strong>
              {enCamino && `${enCamino.espera} `}
              {consejo.texto}
            </strong>
          </span>
        </p>
      )}
    </>
  );
}

/**
 * Shared by the other windows that open on a corte.
 */
export interface PropiedadesDeCorteAbierto {
  /** Sin corte no hay ventana. */
  corte: Corte | null | undefined;
  /**
   * Called by the window itself and by its footer button; the parent must then clear the corte,
   * because open depends on it.
   */
  onClose: () => void;
}

/** Cómo salió el corte que se acaba de hacer. */
export const ResultadoDeCorte = ({ corte, onClose }: PropiedadesDeCorteAbierto) => (
  <Modal
    open={!!corte}
    onClose={onClose}
    wide
    title={corte ? DICTAMENES[veredictoDelCorte(corte)].titulo : ''}
    sub={
      corte &&
      `Caja de ${formatearHora(inicioDelCorte(corte))} a ${horaVistaDesde(inicioDelCorte(corte), corte.hasta)} · ${corte.empleado}`
    }
    footer={
      <>
        <BotonImprimirCorte corte={corte} />
        <Boton tipo="principal" autoFocus onClick={onClose}>
          Entendido
        </Boton>
      </>
    }
  >
    {corte && (
      <>
        <ResultadoDelArqueo corte={corte} />
        <p className="caja-pie corte-guardado">
          <IconBook size={17} />
          Este corte queda guardado en el historial para poder comparar un día contra otro.
        </p>
      </>
    )}
  </Modal>
);
