import { leerNumero, redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe } from '../../base/tipos/comunes.ts';
import type { ExistenciaVista } from '../../base/tipos/existencias.ts';
import { armarConteo, type EvaluacionConteo } from '../../reglas/existencias/conteos.ts';
import { compararConteo, conteosPorCorregir } from '../../reglas/existencias/vendidoSinVer.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import { restauracionEnCurso } from '../../reglas/respaldo/restauracion.ts';
import { vendioOtraCaja } from '../../reglas/ventas/otraCaja.ts';
import { consulta } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { vigilar } from '../nucleo/vigilar.ts';
import type { Bitacora } from './bitacora.ts';
import type { ConteoPorAplicar, Existencias } from './existencias.ts';
import type { Tickets } from './tickets.ts';

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
  existencias: Existencias;
}

const SIN_VER_LAS_DEMAS =
  'Sin internet no se sabe qué vendieron las otras cajas. Cuando vuelva, cuenta esto otra vez.';
const ESPERA_PARA_CORREGIR_MS = 3000;

/** Pesar o contar: lo que el sistema dice se corrige con lo que hay. */
export function crearConteos(nucleo: Nucleo, { bitacora, tickets, existencias }: Dominios) {
  const { medio, fuente, leer, toast, rechazar, producto } = nucleo;

  /** Lo que vendieron se corrige solo al volver el internet; lo que recibieron o contaron, no. */
  async function avisarSiFaltaVerOtraCaja(): Promise<void> {
    const hayOtra = vendioOtraCaja(leer('ventas'), existencias.estaCaja(), medio.ahora());
    if (hayOtra && !(await fuente.contesta())) toast(SIN_VER_LAS_DEMAS, 'nota');
  }

  /** `vista`: lo que decía el sistema al contar, si pasó un rato; lo vendido desde entonces ya no está en el estante. */
  function ajustarExistencia(
    productoId: IdDe<'producto'>,
    escrito: unknown,
    {
      vista,
      motivo = 'Diferencia al pesar o contar',
      origen = 'inventario',
    }: { vista?: ExistenciaVista | null; motivo?: string; origen?: ConteoPorAplicar['origen'] } = {},
  ): Cantidad | null {
    const p = producto(productoId);
    if (!p) return null;
    const leido = leerNumero(escrito);
    if (leido === null || leido < 0) {
      rechazar('Escribe cuánto hay de verdad.');
      return null;
    }
    const real = redondearCantidad(leido);
    const conteo = compararConteo({ p, real, vista, motivo }, existencias.loQueHabia);
    const { dif } = conteo;
    const van = tickets.enTickets(productoId);
    if (redondearCantidad(p.stock + dif) < van) {
      const donde = tickets.hayEnEspera(productoId)
        ? 'los tickets abiertos y en espera'
        : 'el ticket abierto';
      rechazar(`En ${donde} ya van ${escribirCantidad(van)} de ${p.nombre}: no puede haber menos que eso.`);
      return null;
    }
    existencias.aplicarConteo({ ...conteo, origen });
    if (dif === 0) toast(`${p.nombre}: la existencia ya era ${escribirCantidad(real)}.`);
    else if (dif < 0) toast(`${p.nombre}: faltaban ${escribirCantidad(-dif)}. Se apuntó como merma.`, 'bad');
    else toast(`${p.nombre}: había ${escribirCantidad(dif)} más. Existencia corregida.`);
    if (dif !== 0) void avisarSiFaltaVerOtraCaja();
    return dif;
  }

  function registrarConteos(
    lista: readonly { prod: Producto; c: EvaluacionConteo; otro?: string }[],
    { accion }: { accion: string },
  ): number | null {
    const contados = new Set(lista.map(({ prod }) => prod.id));
    if (contados.size < lista.length) return null;
    for (const { prod, c } of lista) {
      const p = producto(prod.id);
      if (!p || c.problema || c.real === null) return null;
      const van = tickets.enTickets(p.id);
      if (redondearCantidad(p.stock + c.dif) < van) {
        rechazar(
          `${p.nombre}: en tickets abiertos ya van ${escribirCantidad(van)}, no puede haber menos que eso.`,
        );
        return null;
      }
    }
    const ahora = medio.ahora().getTime();
    const renglones = lista.flatMap(({ prod, c, otro }) => {
      const p = producto(prod.id) as Producto;
      // Otra caja pudo vender después de que se evaluó: vale la diferencia, no la existencia que se veía.
      const evaluado = { ...c, final: redondearCantidad(p.stock + c.dif) };
      const doc = armarConteo(medio.uid('ct'), p, evaluado, otro, nucleo.firma().empleado, ahora);
      const { motivo, dif, real, sistema: referencia, perdida, final } = doc;
      existencias.aplicarConteo({ p, dif, real, referencia, motivo, perdida, doc, vista: c.vista });
      if (dif === 0) return [];
      const renglon = renglonCambio({
        productoId: p.id,
        nombre: p.nombre,
        campo: 'Existencia',
        antes: escribirCantidad(p.stock),
        despues: `${escribirCantidad(final)} · ${motivo}`,
        ahora,
        motivoNo: 'Ya quedó en el historial del producto: se corrige contando otra vez.',
      });
      return [renglon];
    });
    if (renglones.length > 0) {
      bitacora.apuntar('Pesar o contar', accion, renglones);
      void avisarSiFaltaVerOtraCaja();
    }
    return lista.length;
  }

  /** Llegó lo que otra caja había vendido antes de que aquí se contara: al restarse, se restó dos veces. */
  function corregirLoContado(): void {
    const porCorregir = conteosPorCorregir(leer('conteos'), existencias.ventasQueLlegan());
    const repuestos = porCorregir.flatMap(([conteo, cantidad]) => {
      if (!producto(conteo.productoId)) return [];
      existencias.reponerLoVendido(conteo, cantidad);
      return `${escribirCantidad(cantidad)} de ${conteo.nombre}`;
    });
    if (repuestos.length === 0) return;
    const cuales = repuestos.length === 1 ? repuestos[0] : `${repuestos.length} productos`;
    nucleo.anunciar(
      `Otra caja ya había vendido ${cuales} cuando se contó aquí: la existencia ya se corrigió.`,
      'nota',
    );
  }

  function vigilarLoContado(): () => void {
    const listas = () => [leer('ventas'), leer('conteos')];
    let revisadas: readonly unknown[] = [];
    return vigilar(nucleo, {
      espera: ESPERA_PARA_CORREGIR_MS,
      // También tras cada conteo: la venta pudo llegar antes que él, y lo que bajó del estante no.
      falta: () => listas().some((lista, i) => lista !== revisadas[i]),
      revisar() {
        // A medio poner una copia, los conteos pueden ser de ella y las ventas no.
        if (restauracionEnCurso(leer('restauraciones'))) return;
        corregirLoContado();
        revisadas = listas();
      },
    });
  }

  return {
    valores: { conteos: () => leer('conteos') },
    consultas: {
      verExistencia: consulta(() => [nucleo.productos()], existencias.verExistencia),
      loQueHabia: consulta(() => [nucleo.productos(), leer('ventas')], existencias.loQueHabia),
    },
    acciones: { ajustarExistencia, registrarConteos },
    empezar: vigilarLoContado,
  };
}
