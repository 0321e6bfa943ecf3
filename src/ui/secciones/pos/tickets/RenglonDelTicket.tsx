/*
 * Draws one line of a ticket with its quantity controls, prices, tools and notes. Changes leave
 * through the callbacks in AccionesDeRenglon, and the row shows them once a new linea and precio
 * come back as props. Gifts from a promotion are locked, and lines sold in a named form can only
 * move by steps. A custom comparison in memo decides when the row is drawn again, so a new visible
 * prop has to be covered by it.
 */
import { memo } from 'react';
import { enterosSiPieza } from '../../../../base/dinero.ts';
import { formatearCantidad, formatearPesos } from '../../../../base/formatos.ts';
import { mismosCampos } from '../../../../base/registro.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../../../base/tipos/comunes.ts';
import type { CalculoLinea, LineaTicket } from '../../../../base/tipos/ventas.ts';
import { unidadBaseProducto } from '../../../../reglas/productos/unidades.ts';
import { pasoDeCantidad } from '../../../../reglas/ventas/mostrador.ts';
import { useTiendaAhora } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { IconMenos, IconPlus, IconTag, IconX } from '../../../componentes/iconos/iconos.ts';
import { type ListaViva, useEntradaYSalida } from '../../../componentes/movimiento/useEntradaYSalida.ts';
import { CampoCantidad } from './CampoCantidad.tsx';
import './RenglonDelTicket.css';

/**
 * The line and its product travel together because the price change needs both.
 */
export interface LineaConProducto {
  linea: LineaTicket;
  prod: Producto;
}

export interface AccionesDeRenglon {
  /**
   * Takes the resulting quantity, not the difference: the plus button sends linea.cantidad + paso.
   */
  setCantidad: (uid: string, cantidad: Cantidad) => void;
  quitarLinea: (uid: string) => void;
  /** Abre el cambio de precio; null si la persona no puede cambiarlo. */
  setDesc: ((datos: LineaConProducto) => void) | null;
}

interface Propiedades extends LineaConProducto, AccionesDeRenglon {
  /** El del ticket: con parte del pago recibida sigue siendo el acordado. */
  precio: CalculoLinea;
  /** Ya lleva todo lo que hay. */
  lleno: boolean;
  ultimo: boolean;
  lista: ListaViva;
}

/**
 * Kept outside the component so that each render hands the hook the same object.
 */
const PASOS = {
  entra: { opacity: 0, transform: 'translateY(-6px)' },
  sale: { opacity: 0, transform: 'translateX(24px)' },
  duracion: 200,
};

function Renglon({ linea, prod, precio, lleno, ultimo, lista, ...acciones }: Propiedades) {
  const { setCantidad, quitarLinea, setDesc } = acciones;
  // The buttons add or subtract this step. When the line holds exactly one step, the minus button
  // sends 0 to setCantidad, since nothing here stops it earlier.
  const paso = pasoDeCantidad(linea, prod);
  const unidad = unidadBaseProducto(prod);
  // A line with regaloDe depends on the promotion that gave it, so both step buttons, the typed
  // quantity, the price change and the removal are all disabled.
  const esRegalo = !!linea.regaloDe;
  // The uid keeps this id distinct for each line, even if two lines carry the same product. The
  // quantity controls point to it so a screen reader says which product they change.
  const idNombre = `linea-${linea.uid}`;
  const renglon = useEntradaYSalida<HTMLLIElement>(lista, PASOS);

  const tienda = useTiendaAhora();
  const escribirCantidad = (cantidad: Cantidad) => {
    // Typing 1.5 for something sold by the piece shows the notice and never reaches setCantidad,
    // so the line keeps the quantity it had.
    if (enterosSiPieza(unidad, cantidad)) setCantidad(linea.uid, cantidad);
    else tienda().toast(`${prod.nombre} se vende por pieza: escribe un número entero.`, 'bad');
  };

  // The gift reason goes first: a gift line can also be full, and then the promotion is what
  // explains the disabled button.
  const ayudaDeMas = esRegalo
    ? 'Es un regalo de la promoción'
    : lleno
      ? `Es todo lo que hay de ${prod.nombre}`
      : 'Agregar uno';
  return (
    <li ref={renglon} className="vrow" data-ultimo={ultimo ? '' : undefined}>
      <span className="vrow-nombre" id={idNombre}>
        {prod.nombre}
      </span>
      <span className="qty">
        <button
          type="button"
          aria-label="Quitar uno"
          aria-describedby={idNombre}
          disabled={esRegalo}
          onClick={() => setCantidad(linea.uid, linea.cantidad - paso)}
        >
          <IconMenos size={17} />
        </button>
        <CampoCantidad
          cantidad={linea.cantidad}
          texto={
            linea.forma
              ? `${precio.veces ?? 1} ${linea.forma.nombre}`
              : formatearCantidad(linea.cantidad, unidad)
          }
          fija={esRegalo || !!linea.forma}
          conForma={!!linea.forma}
          describe={idNombre}
          onCambiar={escribirCantidad}
        />
        <button
          type="button"
          aria-label="Agregar uno"
          aria-describedby={idNombre}
          title={ayudaDeMas}
          disabled={esRegalo || lleno}
          onClick={() => setCantidad(linea.uid, linea.cantidad + paso)}
        >
          <IconPlus size={17} />
        </button>
      </span>
      <span className="vrow-precio">{formatearPesos(precio.listaUnitario)}</span>
      <span className="vrow-importe">
        {precio.ahorroC > 0 && <s>{formatearPesos(precio.lista)}</s>}
        {formatearPesos(precio.total)}
      </span>
      <span className="vrow-tools">
        {setDesc && !linea.forma && (
          <Boton
            tipo="mini"
            icono={IconTag}
            nombre={`Dejar ${prod.nombre} en otro precio`}
            title="Dejarlo en otro precio"
            disabled={esRegalo}
            onClick={() => setDesc({ linea, prod })}
          />
        )}
        <Boton
          tipo="mini"
          icono={IconX}
          nombre={`Quitar ${prod.nombre}`}
          title={esRegalo ? 'Sale solo si deja de cumplirse la promoción' : 'Quitar'}
          disabled={esRegalo}
          onClick={() => quitarLinea(linea.uid)}
        />
      </span>
      <Notas
        precio={precio}
        enUnidad={linea.forma ? formatearCantidad(linea.cantidad, unidad) : null}
        lleno={lleno && !esRegalo}
      />
    </li>
  );
}

/**
 * Gathers the small notes under a line: the real quantity behind a form, the stock limit, the
 * promotion label, the saving and any notice.
 */
function Notas({
  precio,
  enUnidad,
  lleno,
}: {
  precio: CalculoLinea;
  /**
   * Filled only for lines with a form, whose main text counts forms: "2 Medio kilo" needs the base
   * quantity spelled out here.
   */
  enUnidad: string | null;
  lleno: boolean;
}) {
  const { regla, etiqueta, ahorroC, ahorro, detalle, aviso } = precio;
  // A line charged at list price gets no label, even if etiqueta carries text.
  const conEtiqueta = etiqueta !== null && regla !== 'lista';
  // Mirrors the conditions below so that no empty span is left in the row; a new kind of note has
  // to be added here too.
  if (!enUnidad && !lleno && !conEtiqueta && ahorroC <= 0 && !aviso) return null;
  return (
    <span className="vrow-notas">
      {enUnidad && <Ficha>{enUnidad}</Ficha>}
      {lleno && <Ficha tono="warn">Es todo lo que hay</Ficha>}
      {conEtiqueta && <Ficha tono={ahorroC > 0 ? 'ok' : undefined}>{etiqueta}</Ficha>}
      {ahorroC > 0 && (
        <span className="vrow-ahorro">
          {detalle && `${detalle} · `}Ahorra {formatearPesos(ahorro)}
        </span>
      )}
      {aviso && <span>{aviso}</span>}
    </span>
  );
}

/** El ticket se valúa otra vez con cada cambio: la misma línea y el mismo precio llegan en otro objeto. */
function mismaLinea(a: LineaTicket, b: LineaTicket): boolean {
  // The cheap case: the same object needs no field by field look.
  if (a === b) return true;
  // promoTicket is an object inside the line, so it is taken out and compared by its own fields; a
  // fresh copy with equal contents would otherwise count as a change.
  const { promoTicket: suya, ...resto } = a;
  const { promoTicket: otra, ...otroResto } = b;
  // Two lines without promoTicket match by identity; if just one has it, they differ and the row
  // is drawn again.
  return mismosCampos(resto, otroResto) && (suya === otra || (!!suya && !!otra && mismosCampos(suya, otra)));
}

/** Se repinta solo si cambió algo suyo: escanear otro producto no lo toca. */
export const RenglonDelTicket = memo(
  Renglon,
  ({ linea, precio, ...antes }, { linea: nueva, precio: suPrecio, ...ahora }) =>
    mismaLinea(linea, nueva) && mismosCampos(precio, suPrecio) && mismosCampos(antes, ahora),
);
