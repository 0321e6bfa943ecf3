import { useEffect, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { redondearCantidad } from '../../../base/dinero.ts';
import { claveDia } from '../../../base/fechas.ts';
import { uid } from '../../../base/ids.ts';
import { iguales } from '../../../base/iguales.ts';
import { otroConCodigo, otroConNombre } from '../../../base/repetidos.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { Cantidad, UnidadBase } from '../../../base/tipos/comunes.ts';
import type { Baja, ExistenciaVista } from '../../../base/tipos/existencias.ts';
import { bajaActiva } from '../../../reglas/existencias/bajas.ts';
import { avisosDeMargen } from '../../../reglas/productos/avisosDeMargen.ts';
import {
  type FormularioRapido,
  formularioRapidoDeProducto,
  parcheAlVolver,
  productoDeFormularioRapido,
  productoNuevoVacio,
  productoQueVuelve,
  propuestaDeAlta,
  revisarFormularioRapido,
} from '../../../reglas/productos/formularioRapido.ts';
import { precioPorPiezaYTotal } from '../../../reglas/productos/precioPorPiezaYTotal.ts';
import { preciosPorParte } from '../../../reglas/productos/preciosPorParte.ts';
import { unidadBaseProducto } from '../../../reglas/productos/unidades.ts';
import {
  type PromoSimple,
  promocionDeFormaSimple,
  promoSimpleVacia,
  revisarPromoSimple,
  tiposPromoPara,
} from '../../../reglas/promociones/formaSimple.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';

/** Un producto dado de baja que vuelve a venderse, con lo que se contó de él. */
export interface DesdeBaja {
  doc: Baja;
  hay: Cantidad;
}

export interface PropiedadesDeProductoNuevo {
  open: boolean;
  onClose: () => void;
  nombreInicial?: string;
  codigoInicial?: string;
  desdeBaja?: DesdeBaja | null;
  /** También el que vuelve a la venta. */
  onCreado?: (producto: Producto) => void;
}

export type ProductoEnAlta = ReturnType<typeof useProductoNuevo>;

/** Lo que se escribe para dar de alta un producto, o para que uno vuelva a la venta, y lo que sale de ello. */
export function useProductoNuevo(propiedades: PropiedadesDeProductoNuevo) {
  const { open, onClose, nombreInicial, codigoInicial, desdeBaja = null, onCreado } = propiedades;
  const yaDicho: Partial<FormularioRapido> = {
    ...(nombreInicial && { nombre: nombreInicial }),
    ...(codigoInicial && { codigo: codigoInicial }),
  };
  const tienda = useStore((t) => ({
    productos: t.productos,
    proveedores: t.proveedores,
    categorias: t.categoriasActivas,
    bajas: t.bajas,
    puede: t.puede,
    toast: t.toast,
    altaProducto: t.altaProducto,
    ponerEnVenta: t.ponerEnVenta,
    verExistencia: t.verExistencia,
    guardarPromocion: t.guardarPromocion,
  }));
  const { productos, categorias, bajas } = tienda;
  const [captura, poner, tecleado] = useCaptura(
    open,
    () => ({
      /** Solo lo que la persona escribió: lo demás sigue al producto o a lo que propone su nombre. */
      escrito: yaDicho,
      vuelve: desdeBaja && { productoId: desdeBaja.doc.productoId, hay: desdeBaja.hay },
      /** Lo que decía el sistema al escribir cuántas hay del que vuelve; sin escribirlas, nadie las contó. */
      vista: null as ExistenciaVista | null,
      promo: promoSimpleVacia(claveDia(new Date())),
      promosAbiertas: false,
    }),
    { tarea: 'nuevo' },
  );
  const { escrito, vuelve, vista, promo, promosAbiertas } = captura;

  const baja = vuelve && bajaActiva(bajas, vuelve.productoId);
  const producto = useMemo(() => {
    if (!vuelve) return null;
    const actual = productos.find(({ id }) => id === vuelve.productoId);
    return actual ? productoQueVuelve(actual, baja?.foto) : (baja?.foto ?? null);
  }, [productos, vuelve, baja]);
  const inicial =
    producto && vuelve ? formularioRapidoDeProducto(producto, vuelve.hay) : productoNuevoVacio();
  const f: FormularioRapido = { ...inicial, ...escrito };

  const campoDePrecio = useRef<HTMLInputElement>(null);
  const { codigo } = f;
  const [nombre, reconocerYa] = useNombreTerminado(f.nombre, open && !vuelve);
  const propuesta = useMemo(
    () => propuestaDeAlta({ nombre, codigo }, categorias),
    [nombre, codigo, categorias],
  );
  const venta = f.venta ?? propuesta.venta;
  const medida = f.medida ?? propuesta.medida;
  const categoria = f.categoria ?? propuesta.categoria ?? '';
  const subs = categorias.find(({ id }) => id === categoria)?.subs ?? [];
  const subElegida = f.sub ?? propuesta.sub ?? '';
  // La que ya tenía se queda, aunque su categoría esté archivada.
  const sub = subs.includes(subElegida) || subElegida === producto?.sub ? subElegida : '';
  const proveedorId = tienda.proveedores.some(({ id }) => id === f.proveedorId) ? f.proveedorId : '';
  const base: UnidadBase | null = producto
    ? unidadBaseProducto(producto)
    : venta === 'suelto'
      ? medida
      : venta;

  const precios = preciosPorParte(venta === 'suelto' ? medida : null, f.precios);
  const costo = precioPorPiezaYTotal({ ...f.costo, cantidad: f.cantidad });
  const listo = { ...f, venta, medida, categoria, sub, proveedorId, precios, costo: costo.porPieza };

  const tipos = vuelve || !tienda.puede('promociones') ? [] : tiposPromoPara(venta, medida, precios.libre);
  const revisionDePromo = tipos.length > 0 ? revisarPromoSimple(promo, listo) : null;
  const repetido =
    otroConNombre(productos, f.nombre, vuelve?.productoId) ??
    otroConCodigo(productos, f.codigo, vuelve?.productoId);
  const deBaja = repetido !== null && bajaActiva(bajas, repetido.id) !== null;
  const falta =
    vuelve && !baja
      ? 'Ese producto ya volvió a la venta.'
      : revisarFormularioRapido({ ...listo, base: vuelve && base, repetido, deBaja, promo: revisionDePromo });

  const darDeAlta = () => {
    const nuevo = tienda.altaProducto(productoDeFormularioRapido(listo));
    if (!nuevo) return;
    if (revisionDePromo) {
      const datos = { p: promo, id: uid('pm'), productoId: nuevo.id, hoy: claveDia(new Date()) };
      tienda.guardarPromocion(promocionDeFormaSimple({ ...datos, venta, medida, precios }), 'Guardar');
    }
    onCreado?.(nuevo);
    onClose();
  };
  const ponerEnVenta = (queVuelve: Producto, doc: Baja) => {
    const parche = parcheAlVolver(queVuelve, { ...listo, precios: f.precios });
    const contado = vista && { real: redondearCantidad(Number(f.cantidad)), vista };
    if (!tienda.ponerEnVenta(doc, parche, contado)) return;
    tienda.toast(`${f.nombre.trim()} vuelve a la venta.`);
    onCreado?.(queVuelve);
    onClose();
  };

  return {
    f: listo,
    escribir: (cambios: Partial<FormularioRapido>) =>
      poner((antes) => ({
        escrito: { ...antes.escrito, ...cambios },
        ...(producto && cambios.cantidad !== undefined && { vista: tienda.verExistencia(producto) }),
      })),
    leerCodigo: (codigo: string) => {
      const conCursor = document.activeElement;
      // Antes de que se busque lo que sigue, como con el nombre.
      flushSync(() => tecleado.proponer((antes) => ({ escrito: { ...antes.escrito, codigo } })));
      // Ya no es por kilo, y el cursor estaba en uno de sus precios.
      if (!conCursor?.isConnected) campoDePrecio.current?.focus();
    },
    campoDePrecio,
    /** El que vuelve a la venta: cómo se vende ya no se elige. */
    vuelve: producto,
    /** En qué se cuenta; null mientras falte decir cómo se vende. */
    base,
    /** La persona lo eligió; si no, lo propuso el nombre. */
    eligioVenta: escrito.venta != null,
    entradas: f.precios,
    costoTecleado: f.costo,
    costo,
    margenes: avisosDeMargen(listo),
    reconocido: propuesta.reconocido,
    /** Ya se terminó de escribir el nombre: lo que sigue no espera a que se acomode. */
    reconocerYa,
    dudoso: propuesta.dudosa,
    promo: {
      tipos,
      promo,
      setPromo: (cambios: Partial<PromoSimple>) =>
        poner((antes) => ({ promo: { ...antes.promo, ...cambios } })),
      revision: revisionDePromo,
      abierta: promosAbiertas,
      onAlternar: () => tecleado.proponer({ promosAbiertas: !promosAbiertas }),
    },
    falta,
    /** Salir lo perdería: borrar con lo que empezó no deja nada que perder. */
    hayCaptura: tecleado.hayCaptura && !iguales(loTecleado(f), loTecleado(inicial)),
    guardar: () => {
      if (producto && vuelve && baja) ponerEnVenta(producto, baja);
      else if (!vuelve) darDeAlta();
    },
  };
}

/** Lo demás se vuelve a elegir de un toque. */
const loTecleado = ({ nombre, codigo, precio, precios, cantidad, costo }: FormularioRapido) => [
  nombre,
  codigo,
  precio,
  precios,
  cantidad,
  costo,
];

/** Después de la última tecla: en cada una, lo propuesto brincaría. */
const ESPERA_CLASIFICAR_MS = 400;

function useNombreTerminado(nombre: string, activo: boolean): [terminado: string, terminarYa: () => void] {
  const [terminado, setTerminado] = useState('');
  const terminarYa = () => setTerminado(activo ? nombre : '');
  useEffect(() => {
    if (!activo) return setTerminado('');
    const reloj = setTimeout(() => setTerminado(nombre), ESPERA_CLASIFICAR_MS);
    return () => clearTimeout(reloj);
  }, [nombre, activo]);
  return [terminado, terminarYa];
}
