import { redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { TipoMovimiento } from '../../base/tipos/actividad.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Conteo, ExistenciaVista, Merma } from '../../base/tipos/existencias.ts';
import { costoDeCantidad } from '../../reglas/existencias/valor.ts';
import {
  type ConteoPorCorregir,
  corregirConteo,
  type VentasQueLlegan,
  vendidoSinVer,
} from '../../reglas/existencias/vendidoSinVer.ts';
import { unidadBaseProducto } from '../../reglas/productos/unidades.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { type Bitacora, DE_NADIE } from './bitacora.ts';

export type Existencias = ReturnType<typeof crearExistencias>;

const MAX_CONTEOS = 1000;

export interface ConteoPorAplicar {
  p: Producto;
  dif: Cantidad;
  real: Cantidad;
  referencia: Cantidad;
  motivo: string;
  perdida: Pesos;
  origen?: 'inventario' | 'venta' | 'asistente';
  doc?: Conteo;
  /** Contra qué se contó, si no fue contra lo que se ve ahora. */
  vista?: ExistenciaVista | null;
}

/** Así se encuentra la merma de un conteo. */
const idDeSuMerma = ({ id }: Conteo) => `m_${id}`;

/** Las maneras de mover lo que hay en el estante. Las demás acciones pasan por aquí. */
export function crearExistencias(nucleo: Nucleo, { bitacora }: { bitacora: Bitacora }) {
  const { medio, fuente, leer, cambiar } = nucleo;
  const { registrarMovimiento } = bitacora.acciones;

  const sumarExistencia = (id: IdDe<'producto'>, cuanto: Cantidad) =>
    nucleo.cambiarProducto(id, (p) => ({ ...p, stock: redondearCantidad(p.stock + cuanto) }));

  const ponerMerma = (merma: Omit<Merma, 'id' | 'empleado'> & Partial<Merma>) =>
    cambiar('mermas', (lista) => alFrente(lista, { id: medio.uid('m'), ...nucleo.firma(), ...merma }));

  /** Dinero perdido sin que salga nada del estante. */
  function registrarPerdida(datos: {
    productoId?: IdDe<'producto'> | null;
    producto: string;
    unidad?: string;
    cantidad?: Cantidad;
    motivo: string;
    perdida: Pesos;
    deuda?: boolean;
  }): void {
    const perdida = redondearPesos(datos.perdida);
    if (perdida <= 0) return;
    const { productoId = null, producto: nombre, unidad = 'pieza', cantidad = 0, motivo, deuda } = datos;
    ponerMerma({
      hora: medio.ahora(),
      producto: nombre,
      productoId,
      cantidad,
      unidad,
      motivo,
      perdida,
      sinExistencia: true,
      ...(deuda && { deuda }),
    });
    registrarMovimiento({ tipo: 'merma', productoId, nombre, monto: -perdida, detalle: motivo });
  }

  function moverExistencia(p: Producto, cantidad: Cantidad, tipo: TipoMovimiento, detalle: string): void {
    sumarExistencia(p.id, cantidad);
    const { id: productoId, nombre, unidad } = p;
    registrarMovimiento({ tipo, productoId, nombre, cantidad, unidad, monto: 0, detalle });
  }

  const estaCaja = () => medio.dispositivo(fuente.tiendaId)?.id ?? '';

  const verExistencia = ({ id, stock }: Pick<Producto, 'id' | 'stock'>): ExistenciaVista => ({
    cuanto: redondearCantidad(stock),
    hora: fuente.horas('productos', id).seVe,
    cuando: medio.ahora().getTime(),
  });

  function ventasQueLlegan(): VentasQueLlegan {
    // Una copia restaurada pone otra vez las ventas viejas: esas no faltaban.
    const [restaurada] = leer('restauraciones');
    const desde = restaurada ? fuente.horas('restauraciones', restaurada.id).seVe : 0;
    const llego = (id: string) => {
      const cuando = fuente.horas('ventas', id).llego;
      return cuando > desde ? cuando : 0;
    };
    return { ventas: leer('ventas'), estaCaja: estaCaja(), llego };
  }

  /** Lo que de verdad había cuando se vieron: sin lo que otras cajas ya habían vendido, si ya se supo. */
  function loQueHabia(vistas: ReadonlyMap<string, ExistenciaVista>): ReadonlyMap<string, Cantidad> {
    // Casi ninguna cambia mientras se cuenta: solo por esas se repasan miles de ventas.
    const movidas = [...vistas].filter(([id, { hora }]) => fuente.horas('productos', id).seVe !== hora);
    const vendido = vendidoSinVer(new Map(movidas), ventasQueLlegan());
    return new Map(
      [...vistas].map(([id, { cuanto }]) => [id, redondearCantidad(cuanto - (vendido.get(id) ?? 0))]),
    );
  }

  function aplicarConteo(conteo: ConteoPorAplicar): void {
    const { p, dif, real, referencia, motivo, perdida, origen = 'inventario' } = conteo;
    const fecha = medio.ahora();
    const antes = redondearCantidad(p.stock);
    const despues = redondearCantidad(antes + dif);
    nucleo.cambiarProducto(p.id, (actual) => ({
      ...actual,
      stock: redondearCantidad(actual.stock + dif),
      ultimoConteo: { fecha, antes, despues },
    }));
    const dispositivoId = estaCaja();
    const seVeia = dispositivoId && { ...(conteo.vista ?? verExistencia(p)), dispositivoId, costo: p.costo };
    const hecho: Conteo = conteo.doc ?? {
      id: medio.uid('ct'),
      productoId: p.id,
      nombre: p.nombre,
      base: unidadBaseProducto(p),
      sistema: referencia,
      real,
      dif,
      final: despues,
      motivo,
      perdida,
      quien: nucleo.firma().empleado,
      fecha: fecha.getTime(),
    };
    const doc = seVeia ? { ...hecho, seVeia } : hecho;
    cambiar('conteos', (lista) => [doc, ...lista].slice(0, MAX_CONTEOS));
    if (dif === 0) return;

    const { id: productoId, nombre, unidad } = p;
    if (perdida > 0) {
      const falta = { cantidad: -dif, unidad, motivo, perdida, ajuste: true };
      ponerMerma({ id: idDeSuMerma(doc), hora: fecha, producto: nombre, productoId, ...falta });
    }
    const desde = { inventario: '', venta: ' (desde la caja)', asistente: ' (desde el asistente)' }[origen];
    const costo = costoDeCantidad(p, Math.abs(dif));
    registrarMovimiento({
      tipo: 'ajuste',
      productoId,
      nombre,
      cantidad: dif,
      unidad,
      monto: dif < 0 ? -costo : costo,
      detalle: `${motivo}: había ${escribirCantidad(antes)}, hay ${escribirCantidad(despues)}${desde}`,
    });
  }

  /** Todo eso ya se había vendido cuando se contó: lo que no se sabía vuelve a la existencia y deja de ser merma. */
  function reponerLoVendido(conteo: ConteoPorCorregir, vendido: Cantidad): void {
    const { id: productoId, nombre, unidad, stock } = nucleo.producto(conteo.productoId) as Producto;
    const corregido = corregirConteo(conteo, vendido);
    const { sistema, dif, perdida } = corregido;
    const vuelve = redondearCantidad(conteo.sistema - sistema);
    sumarExistencia(productoId, vuelve);
    cambiar('conteos', (lista) => lista.map((c) => (c.id === conteo.id ? corregido : c)));
    cambiar('mermas', (lista) =>
      lista.flatMap((m) => {
        if (m.id !== idDeSuMerma(conteo)) return m;
        return perdida > 0 ? { ...m, cantidad: -dif, perdida } : [];
      }),
    );
    const antes = escribirCantidad(stock);
    registrarMovimiento({
      tipo: 'ajuste',
      productoId,
      nombre,
      cantidad: vuelve,
      unidad,
      monto: costoDeCantidad(conteo.seVeia, vuelve),
      detalle: `Otra caja ya lo había vendido cuando se contó: había ${antes}, hay ${escribirCantidad(stock + vuelve)}`,
      ...DE_NADIE,
    });
  }

  return {
    sumarExistencia,
    ponerMerma,
    registrarPerdida,
    moverExistencia,
    estaCaja,
    verExistencia,
    ventasQueLlegan,
    loQueHabia,
    aplicarConteo,
    reponerLoVendido,
  };
}
