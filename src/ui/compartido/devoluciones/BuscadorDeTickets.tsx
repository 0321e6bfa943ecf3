/*
 * Finds the ticket a return belongs to, from remembered products, the day of the sale or a scanned
 * code. The text and the day live in the caller. The list is drawn from a deferred copy of the
 * text, while Enter searches again with the live text, so the key never acts on a list that lags
 * behind. Both searches go through the function useBusqueda returns, which shares one index of
 * sold products between them. A choice leaves through alElegir with the matching lines, and a scan
 * also reports its product through alLeer.
 */
import {
  type Dispatch,
  type KeyboardEvent,
  type SetStateAction,
  useDeferredValue,
  useEffect,
  useMemo,
} from 'react';
import { fechaDeClaveDia } from '../../../base/fechas.ts';
import { formatearHora } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import {
  buscarTickets,
  diaYHora,
  indiceDeVendidos,
  puedeSerDeOtro,
} from '../../../reglas/clientes/buscarTickets.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Entrada } from '../../componentes/controles/Campo.tsx';
import { CampoDia } from '../../componentes/controles/CampoDia.tsx';
import { Vacio } from '../../componentes/datos/Vacio.tsx';
import { IconScan } from '../../componentes/iconos/iconos.ts';
import { MENSAJE_TECLADO_CAMBIADO } from '../../componentes/lector/lector.ts';
import { useLectorDeCodigos } from '../../componentes/lector/useLectorDeCodigos.ts';
import { useSegundoEnter } from '../../componentes/teclado/useSegundoEnter.ts';
import { useRechazarLectura } from '../productos/useRechazarLectura.ts';
import { TarjetaTicketDevolucion } from './TarjetaTicketDevolucion.tsx';

/**
 * Caps the cards drawn and is also the threshold in textoDeCuenta, so changing it moves both.
 */
const LIMITE = 30;

interface Propiedades {
  consulta: string;
  /**
   * A full state dispatcher, not a plain callback: the scanner passes an updater so that it works
   * on the newest text.
   */
  setConsulta: Dispatch<SetStateAction<string>>;
  dia: string;
  setDia: (dia: string) => void;
  elegido: string | null;
  /** Con los renglones del ticket que traen lo que se buscó. */
  alElegir: (ventaId: IdDe<'venta'>, marcadas: ReadonlySet<number>) => void;
  /** El producto que se pasó por el lector. */
  alLeer: (productoId: IdDe<'producto'>) => void;
}

export function BuscadorDeTickets(propiedades: Propiedades) {
  const { consulta, setConsulta, dia, setDia, elegido, alElegir, alLeer } = propiedades;
  const { productoConCodigo, asegurarHistorial, clientes, toast } = useStore((t) => ({
    productoConCodigo: t.productoConCodigo,
    asegurarHistorial: t.asegurarHistorial,
    clientes: t.clientes,
    toast: t.toast,
  }));
  const { preguntado, preguntar, yaEsEse } = useSegundoEnter<IdDe<'venta'>>();
  // The function changes identity when the day or the store data change, and that is what makes
  // the memo below search again.
  const buscar = useBusqueda(dia);
  // Se abre con los más recientes: lo que ya venga escrito se busca enseguida, sin detener la ventana.
  const buscada = useDeferredValue(consulta, '');
  const encontrados = useMemo(() => buscar(buscada, LIMITE), [buscar, buscada]);
  // Taken from the deferred text so that the count and the notes describe the list on screen, not
  // what is still being typed.
  const enBlanco = buscada.trim() === '';
  const sinFiltro = enBlanco && !dia;
  const sinVentas = sinFiltro && encontrados.length === 0;

  // Asks for history back to the chosen day. Without a valid day nothing is requested, and the
  // optional call covers a request that returns no promise.
  useEffect(() => {
    const fecha = fechaDeClaveDia(dia);
    // Sin internet no llegan los de antes: se busca en los que hay.
    if (fecha) asegurarHistorial(fecha)?.catch(() => {});
  }, [dia, asegurarHistorial]);

  // Typing and scanning both pass through here: any change of text drops the pending question, so
  // an Enter pressed earlier cannot confirm a ticket found by other words.
  const escribir: typeof setConsulta = (texto) => {
    preguntar(null);
    setConsulta(texto);
  };
  const rechazar = useRechazarLectura();
  useLectorDeCodigos(
    (codigo) => {
      // An unknown code stops here, leaving the search text untouched and alLeer uncalled. A known
      // one adds the product name, so scanning two products narrows the search to both.
      const producto = productoConCodigo(codigo);
      if (!producto) return rechazar(`Ese código no está dado de alta: ${codigo}`);
      // Se agrega a lo que hay ahora: el primer dígito del código alcanzó a escribirse y ya se quitó.
      escribir((texto) => `${texto} ${producto.nombre}`.trim());
      alLeer(producto.id);
    },
    { onLayout: () => rechazar(MENSAJE_TECLADO_CAMBIADO) },
  );

  const alTeclear = (evento: KeyboardEvent) => {
    if (evento.key !== 'Enter') return;
    evento.preventDefault();
    // La lista puede venir atrás de lo que se tecleó.
    const [primero, segundo] = buscar(consulta, 2);
    if (!primero) return;
    const { venta, marcadas } = primero;
    // The shortcut holds only with no question pending. Once one has been asked, yaEsEse alone
    // decides: for an ambiguous ticket the first Enter shows the notice, and the second on the
    // same sale chooses it.
    const yaSeSabe = preguntado === null && !puedeSerDeOtro(primero, segundo);
    if (yaSeSabe || yaEsEse(venta.id)) return alElegir(venta.id, marcadas);
    const cliente = clientes.find(({ id }) => id === venta.clienteId);
    toast(
      `Con otro Enter se elige el primero${cliente ? `, que se le fió a ${cliente.nombre}` : ''}.`,
      'bad',
    );
  };

  return (
    <section className="dv-tickets">
      <div className="dv-campos">
        <Entrada
          autoFocus
          icono={IconScan}
          className="buscador-input"
          placeholder="Productos que recuerdes del ticket…"
          aria-label="Productos que recuerdes del ticket"
          autoComplete="off"
          spellCheck={false}
          value={consulta}
          onChange={({ target }) => escribir(target.value)}
          onKeyDown={alTeclear}
        />
        <CampoDia
          aria-label="Día de la venta"
          title="Día de la venta (opcional)"
          value={dia}
          alElegir={setDia}
        />
      </div>
      <p className="dv-cuenta">
        <span>{sinVentas ? '' : textoDeCuenta(encontrados.length, sinFiltro)}</span>
        <DesdeCuando />
      </p>
      {!enBlanco && encontrados.length > 0 && !encontrados.some((c) => c.completo) && (
        <p className="dv-nota">Ninguno trae todo eso. Estos traen una parte.</p>
      )}
      {encontrados.length > 0 ? (
        <div className="dv-lista">
          {encontrados.map(({ venta, marcadas }) => (
            <TarjetaTicketDevolucion
              key={venta.id}
              venta={venta}
              marcadas={marcadas}
              elegido={venta.id === elegido}
              onElegir={alElegir}
            />
          ))}
        </div>
      ) : sinVentas ? (
        <Vacio title="Todavía no hay tickets">
          Aquí salen las ventas que cobras. Si se lo llevó antes, usa «No tiene el ticket».
        </Vacio>
      ) : (
        <Vacio title="Ningún ticket trae eso">Prueba con otro producto o usa «No tiene el ticket».</Vacio>
      )}
    </section>
  );
}

/**
 * With no filter the count is left out, since the list is just the latest sales. Exactly 30
 * results read as "the first 30", because the search stops there and more may exist; 29 are
 * counted as they are.
 */
function textoDeCuenta(cuantos: number, recientes: boolean): string {
  if (recientes) return 'Los tickets más recientes';
  if (cuantos >= LIMITE) return `Los primeros ${LIMITE}: escribe más para acotar`;
  return contarCon(cuantos, 'ticket', 'tickets');
}

function useBusqueda(dia: string) {
  const { ventas, productos, clientes } = useStore((t) => ({
    ventas: t.ventas,
    productos: t.productos,
    clientes: t.clientes,
  }));
  // The index lives in this closure: it is built on the first non-blank query and reused for later
  // ones, until a change in sales, products, clients or day makes a new closure that starts
  // without it.
  return useMemo(() => {
    // Para ver los más recientes no hace falta: con cien mil ventas se nota al abrir.
    let indice: ReturnType<typeof indiceDeVendidos> | null = null;
    return (consulta: string, limite: number) => {
      if (consulta.trim() !== '') indice ??= indiceDeVendidos(ventas, productos);
      // A blank query goes with an empty index if none was built yet, and an empty day becomes
      // null, meaning no day filter.
      return buscarTickets({ ventas, indice: indice ?? [], clientes, consulta, dia: dia || null, limite });
    };
  }, [ventas, productos, clientes, dia]);
}

/** Hasta dónde llegan las ventas cargadas: más atrás hay que pedir el día. */
function DesdeCuando() {
  // Relies on the sales being ordered newest first, so the last one is the oldest loaded.
  const ultima = useStore((t) => t.ventas.at(-1) ?? null);
  // Keeps only the day, the part before the separator. With no sales the array is empty, dia is
  // undefined and nothing is drawn.
  const [dia] = ultima ? diaYHora(ultima, formatearHora, new Date()).split(' · ') : [];
  return dia ? <span>Desde {dia.toLowerCase()}</span> : null;
}
