import { redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { TipoMovimiento } from '../../base/tipos/actividad.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Conteo, ExistenciaVista, Faltante, Merma } from '../../base/tipos/existencias.ts';
import {
  type compararConteo,
  habiaAlVerla,
  type LoMovido,
  loQueFaltaba,
  type Mirada,
  type recalcularConteos,
  sinLoAjustado,
} from '../../reglas/existencias/contadoSinVer.ts';
import { ultimoConteoDe } from '../../reglas/existencias/conteos.ts';
import { costoDeCantidad } from '../../reglas/existencias/valor.ts';
import { unidadBaseProducto } from '../../reglas/productos/unidades.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { type Bitacora, DE_NADIE } from './bitacora.ts';

export type Existencias = ReturnType<typeof crearExistencias>;

const MAX_CONTEOS = 1000;

export interface ConteoPorAplicar extends ReturnType<typeof compararConteo> {
  origen?: 'inventario' | 'venta' | 'asistente';
  doc?: Conteo;
}

/** Así se encuentra la merma de un conteo. */
const idDeSuMerma = ({ id }: Conteo) => `m_${id}`;

/** Las maneras de mover lo que hay en el estante. Las demás acciones pasan por aquí. */
export function crearExistencias(nucleo: Nucleo, { bitacora }: { bitacora: Bitacora }) {
  const { estaComputadora, fuente, leer, cambiar } = nucleo;
  const { registrarMovimiento } = bitacora.acciones;

  const ponerMerma = (merma: Omit<Merma, 'id' | 'empleado'> & Partial<Merma>) =>
    cambiar('mermas', (lista) =>
      alFrente(lista, { id: estaComputadora.uid('m'), ...nucleo.firma(), ...merma }),
    );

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
      hora: estaComputadora.ahora(),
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

  /**
   * Lo que entra al estante o sale de él, y su renglón: sin uno, lo que cuente otra caja queda mal. Lo devuelto que no
   * vuelve al estante (`cantidad` en null) también lo deja.
   */
  function moverExistencia(
    { id: productoId, nombre, unidad }: Pick<Producto, 'id' | 'nombre'> & { unidad: string },
    cantidad: Cantidad | null,
    tipo: TipoMovimiento,
    detalle: string,
    { monto = 0, cambios }: { monto?: Pesos; cambios?: Partial<Producto> } = {},
  ): void {
    registrarMovimiento({ tipo, productoId, nombre, cantidad, unidad, monto, detalle });
    if (cantidad === null) return;
    nucleo.cambiarProducto(productoId, (p) => ({
      ...p,
      ...cambios,
      stock: redondearCantidad(p.stock + cantidad),
    }));
  }

  const estaCaja = () => estaComputadora.dispositivo(fuente.tiendaId)?.id ?? '';

  const verExistencia = (p: Producto): ExistenciaVista => ({
    cuanto: redondearCantidad(p.stock),
    ajustado: p.ajustado ?? 0,
    hora: fuente.horas('productos', p.id).seVe,
    // Lo que ya se ve contado se contó antes, aunque el reloj de la otra caja diga otra cosa.
    cuando: Math.max(estaComputadora.ahora().getTime(), (ultimoConteoDe(p, leer('conteos')) ?? 0) + 1),
  });

  function loMovido(de?: IdDe<'dispositivo'>): LoMovido {
    // Una copia restaurada pone otra vez lo viejo: eso no faltaba.
    const [restaurada] = leer('restauraciones');
    const desde = restaurada ? fuente.horas('restauraciones', restaurada.id).seVe : 0;
    return {
      ventas: leer('ventas'),
      movimientos: leer('movimientos'),
      llego(coleccion, id) {
        const cuando = fuente.horas(coleccion, id).llego;
        return cuando > desde ? cuando : 0;
      },
      ahora: estaComputadora.ahora(),
      de,
    };
  }

  /** A cada vista, lo que otras cajas ya habían hecho, si ya se supo. */
  function loQueLesFaltaba(
    vistas: ReadonlyMap<string, ExistenciaVista>,
  ): ReadonlyMap<string, readonly Faltante[]> {
    const miradas = [...vistas]
      // Casi ninguna cambia mientras se cuenta: solo por esas se repasan miles de ventas.
      .filter(([id, { hora }]) => fuente.horas('productos', id).seVe !== hora)
      .map(([productoId, vista]): Mirada => ({ ...vista, productoId, dispositivoId: estaCaja() }));
    const faltaban = miradas.length > 0 ? [...loQueFaltaba(miradas, loMovido())] : [];
    return new Map(faltaban.map(([{ productoId }, suyos]) => [productoId, suyos]));
  }

  /** Lo que de verdad había cuando se vieron. */
  function loQueHabia(vistas: ReadonlyMap<string, ExistenciaVista>): ReadonlyMap<string, Cantidad> {
    const faltaba = loQueLesFaltaba(vistas);
    return new Map(
      [...vistas].map(([id, vista]) => [id, habiaAlVerla(vista, faltaba.get(id), nucleo.producto(id) ?? {})]),
    );
  }

  function aplicarConteo(conteo: ConteoPorAplicar): void {
    const { p, dif, real, referencia, motivo, perdida, origen = 'inventario' } = conteo;
    const vista = conteo.vista ?? verExistencia(p);
    const fecha = estaComputadora.ahora();
    const antes = redondearCantidad(p.stock);
    const despues = redondearCantidad(antes + dif);
    const hecho: Conteo = conteo.doc ?? {
      id: estaComputadora.uid('ct'),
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
    const doc: Conteo = {
      ...hecho,
      dispositivoId: estaCaja(),
      entro: sinLoAjustado(vista),
      ajustado: vista.ajustado ?? 0,
      hora: vista.hora,
      cuando: vista.cuando,
      costo: p.costo,
      faltaba: loQueLesFaltaba(new Map([[p.id, vista]])).get(p.id) ?? [],
    };
    cambiar('conteos', (lista) => [doc, ...lista].slice(0, MAX_CONTEOS));
    ajustar(p.id, dif, { fecha: new Date(Math.max(doc.fecha, vista.cuando)), antes, despues });
    if (dif === 0) return;

    ponerSuMerma(doc, p.unidad);
    const desde = { inventario: '', venta: ' (desde la caja)', asistente: ' (desde el asistente)' }[origen];
    anotarAjuste(
      p,
      doc,
      dif,
      `${motivo}: había ${escribirCantidad(antes)}, hay ${escribirCantidad(despues)}${desde}`,
    );
  }

  /** Lo que ponen o quitan los conteos se lleva aparte de lo que entra y sale. */
  const ajustar = (id: IdDe<'producto'>, dif: Cantidad, ultimoConteo?: Producto['ultimoConteo']) =>
    nucleo.cambiarProducto(id, (p) => ({
      ...p,
      // De un contador viaja la diferencia: un cero donde no había nada no llegaría.
      ...(dif !== 0 && {
        stock: redondearCantidad(p.stock + dif),
        ajustado: redondearCantidad((p.ajustado ?? 0) + dif),
      }),
      ...(ultimoConteo && { ultimoConteo }),
    }));

  function anotarAjuste(p: Producto, { id: conteoId }: Conteo, dif: Cantidad, detalle: string, firma = {}) {
    const { id: productoId, nombre, unidad } = p;
    const costo = costoDeCantidad(p, Math.abs(dif));
    const monto = dif < 0 ? -costo : costo;
    registrarMovimiento({
      ...{ tipo: 'ajuste', productoId, nombre, cantidad: dif, unidad, monto, detalle, conteoId },
      ...firma,
    });
  }

  /** La merma de un conteo dice lo mismo que él; sin nada perdido, no está. */
  function ponerSuMerma(conteo: Conteo, unidad: string, firma = {}): void {
    const id = idDeSuMerma(conteo);
    const { productoId, nombre: producto, dif, motivo, perdida, fecha } = conteo;
    const dice = { cantidad: -dif, motivo, perdida };
    if (!leer('mermas').some((m) => m.id === id)) {
      if (perdida > 0)
        ponerMerma({
          id,
          hora: new Date(fecha),
          producto,
          productoId,
          unidad,
          ajuste: true,
          ...dice,
          ...firma,
        });
    } else
      cambiar('mermas', (lista) =>
        lista.flatMap((m) => (m.id !== id ? m : perdida > 0 ? { ...m, ...dice } : [])),
      );
  }

  /** Con lo que ya se sabe, los conteos de un producto dicen otra cosa, y dejaron otra existencia. */
  function ponerCorregidos(
    conteos: readonly Conteo[],
    { suman, corregidos }: ReturnType<typeof recalcularConteos>,
  ): void {
    const p = nucleo.producto(conteos[0]?.productoId ?? '');
    if (!p) return;
    const distintos = new Map(corregidos.filter((c, i) => c !== conteos[i]).map((c) => [c.id, c]));
    if (distintos.size > 0) cambiar('conteos', (lista) => lista.map((c) => distintos.get(c.id) ?? c));
    for (const conteo of distintos.values())
      ponerSuMerma(conteo, p.unidad, { ...DE_NADIE, empleado: conteo.quien });
    const dif = redondearCantidad(suman - (p.ajustado ?? 0));
    if (dif === 0) return;
    ajustar(p.id, dif);
    const [antes, hay] = [escribirCantidad(p.stock), escribirCantidad(p.stock + dif)];
    const detalle = `Se contó sin ver lo que otra caja ya había hecho: había ${antes}, hay ${hay}`;
    anotarAjuste(p, corregidos.at(-1) as Conteo, dif, detalle, DE_NADIE);
  }

  return {
    ponerMerma,
    registrarPerdida,
    moverExistencia,
    estaCaja,
    verExistencia,
    loMovido,
    loQueHabia,
    aplicarConteo,
    ponerCorregidos,
  };
}
