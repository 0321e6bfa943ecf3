import { recortarTexto } from '../../base/contacto.ts';
import { claveDia } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Escrito, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { EstadoTickets, LineaTicket } from '../../base/tipos/ventas.ts';
import { textoSinPermiso } from '../../reglas/configuracion/permisos.ts';
import { idsFueraDeVenta } from '../../reglas/existencias/bajas.ts';
import { ajustarTicket } from '../../reglas/ventas/ajustarTicket.ts';
import { libreParaRegalar, valuarTicket } from '../../reglas/ventas/carrito.ts';
import {
  cantidadEnTickets,
  cantidadesEnEspera,
  disponible,
  stockLibre,
} from '../../reglas/ventas/existenciaLibre.ts';
import {
  type PeticionDeTickets,
  pedirEspera,
  pedirOcultar,
  pedirOtroTicket,
  pedirReemplazar,
  pedirRetomar,
  pedirSeleccionar,
  pedirTirar,
  type RespuestaDeTickets,
} from '../../reglas/ventas/pedirTickets.ts';
import { quitarCobrados, recuperarTickets, textoDeRecuperado } from '../../reglas/ventas/recuperarTickets.ts';
import {
  agregarAlTicket,
  armarCancelacion,
  type CambioDeTicket,
  cambiarCantidad,
  type OpcionesDeAgregar,
  pactarTotal,
  ponerPrecioManual,
  precioPedido,
  quitarDelTicket,
} from '../../reglas/ventas/ticket.ts';
import { desecharTicket } from '../../reglas/ventas/tickets.ts';
import { alFrente } from '../documento/listas.ts';
import { consulta, derivar } from '../nucleo/derivar.ts';
import { crearIndice } from '../nucleo/indice.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { suscribirTutorialCorriendo, tutorialCorriendo } from '../tutorial/ejemplos.ts';

export type Tickets = ReturnType<typeof crearTickets>;

export const YA_COBRADO = 'Ese ticket ya estaba cobrado: se quedó la primera venta.';

/** El ticket abierto, los que esperan y lo que de cada producto queda libre para vender. */
export function crearTickets(nucleo: Nucleo) {
  const { estaComputadora, fuente, leer, cambiar, toast, rechazar, producto } = nucleo;
  /** La de demostración olvida sus ventas al cerrarse: un ticket que volviera podría estar ya cobrado. */
  const recuperacion = fuente.tiendaId ? estaComputadora.recuperacion : null;

  /** Los renglones que volvieron de antes de cerrarse la ventana. */
  const recuperados = new Set<string>();
  const tickets = nucleo.crearEstado<EstadoTickets>(empezarTickets());
  const cobroEnCurso = nucleo.crearEstado(false);
  const lineas = () => tickets.leer().lineas;

  /** Lo que había antes de cerrarse la ventana. Un ticket que alcanzó a cobrarse no vuelve a abrirse. */
  function empezarTickets(): EstadoTickets {
    const guardado = recuperacion?.tomarTickets();
    const ventas = new Set(guardado && leer('ventas').map((v) => v.id));
    const estado = recuperarTickets(guardado ?? {}, {
      buscar: producto,
      hayVenta: (id) => ventas.has(id),
      ahora: estaComputadora.ahora().getTime(),
      nuevoId: estaComputadora.uid,
    });
    for (const { uid } of [estado, ...estado.espera].flatMap((t) => t.lineas)) recuperados.add(uid);
    const aviso = guardado && !guardado.porFalla ? textoDeRecuperado(estado) : null;
    if (aviso) toast(aviso);
    return estado;
  }

  function ponerTickets(nuevo: EstadoTickets): void {
    const previo = tickets.leer();
    tickets.poner(() => nuevo);
    const sigueVacio = nuevo.lineas.length === 0 && previo.lineas.length === 0;
    if (nuevo.lineas !== previo.lineas && !sigueVacio) recuperacion?.anotar('carrito', nuevo.lineas);
    if (nuevo.espera !== previo.espera) recuperacion?.anotar('espera', nuevo.espera);
  }
  const ponerLineas = (nuevas: LineaTicket[]) => ponerTickets({ ...tickets.leer(), lineas: nuevas });

  const enEspera = derivar(() => [tickets.leer().espera], cantidadesEnEspera);

  /** La existencia de lo dado de baja: con eso se sabe si algo sigue a la venta, sin mirar todo el catálogo. */
  const deBaja = derivar(
    () => [leer('bajas'), ...leer('bajas').map((b) => producto(b.productoId)?.stock)],
    (bajas) => idsFueraDeVenta(bajas, (id) => producto(id)?.stock),
  );

  /** Con el día: las promociones de un producto vencen a medianoche, también con el ticket abierto. */
  const loQuePoneElPrecio = () =>
    [
      enEspera(),
      leer('promociones'),
      nucleo.productos(),
      deBaja(),
      claveDia(estaComputadora.ahora()),
    ] as const;
  let vigente: ReturnType<typeof loQuePoneElPrecio> | null = null;
  /** Ya que entró parte del pago, el total no cambia aunque cambie un precio o venza una promoción. */
  const precioAcordado = () => {
    if (!vigente || !cobroEnCurso.leer()) vigente = loQuePoneElPrecio();
    return vigente;
  };
  const abierto = derivar(
    () => [lineas(), ...precioAcordado()],
    (suyas) => valuar(suyas),
  );
  const valuar = (suyas: LineaTicket[]) =>
    valuarTicket(suyas, {
      promociones: leer('promociones'),
      buscar: producto,
      ahora: estaComputadora.ahora().getTime(),
      libre: libreParaRegalar(lineas(), enEspera(), producto),
      fueraDeVenta: deBaja(),
    });
  const carrito = () => abierto().carrito;

  const enTickets = () => ({ carrito: carrito(), enEspera: enEspera() });
  const libreDe = (id: IdDe<'producto'>, exceptoUid: string | null = null) =>
    stockLibre(producto(id), enTickets(), exceptoUid);
  const disponibleDe = (id: IdDe<'producto'>, exceptoUid: string | null = null) =>
    disponible(producto(id), { ...enTickets(), fueraDeVenta: deBaja(), bajas: leer('bajas') }, exceptoUid);

  function aplicar({ lineas: nuevas, aviso }: CambioDeTicket): void {
    if (nuevas !== lineas()) ponerLineas(nuevas);
    if (aviso) rechazar(aviso);
  }

  /** Contesta en qué renglón quedó; null si no se agregó. */
  function agregar(
    elegido: Producto | null | undefined,
    cantidad: Escrito<Cantidad> = 1,
    opciones: OpcionesDeAgregar = {},
  ): string | null {
    if (!elegido) return null;
    if (precioPedido(opciones) !== null && !nucleo.puede('precioCaja')) {
      rechazar(textoSinPermiso('precioCaja'));
      return null;
    }
    const previas = lineas();
    aplicar(
      agregarAlTicket(lineas(), elegido, cantidad, opciones, {
        libre: disponibleDe(elegido.id),
        deBaja: deBaja().has(elegido.id),
        uid: estaComputadora.uid('l'),
      }),
    );
    return lineas().find((l) => !previas.includes(l))?.uid ?? null;
  }

  const enVenta = derivar(
    () => [nucleo.productos(), deBaja()],
    (lista, fuera) => (fuera.size === 0 ? lista : lista.filter((p) => !fuera.has(p.id))),
  );
  const lugarEnVenta = crearIndice(enVenta, (p) => p.codigo?.trim());
  /** De dos con el mismo código, el que se sigue vendiendo. */
  function productoConCodigo(leido: unknown): Producto | undefined {
    const codigo = recortarTexto(leido);
    return codigo ? (enVenta()[lugarEnVenta(codigo)] ?? nucleo.porCodigo(codigo)) : undefined;
  }

  function agregarPorCodigo(codigo: unknown): string | null {
    const encontrado = productoConCodigo(codigo);
    if (!encontrado) {
      rechazar(`Código no reconocido: ${recortarTexto(codigo)}`);
      return null;
    }
    const uid = agregar(encontrado);
    if (uid) toast(`${encontrado.nombre} agregado`);
    return uid;
  }

  function setCantidad(uid: string, cantidad: Escrito<Cantidad>): void {
    const linea = lineas().find((l) => l.uid === uid);
    if (!linea) return;
    const nombre = producto(linea.productoId)?.nombre;
    aplicar(cambiarCantidad(lineas(), uid, cantidad, { libre: disponibleDe(linea.productoId, uid), nombre }));
  }

  function quitarLinea(uid: string, motivo = 'Quitado en caja'): void {
    const linea = carrito().find((l) => l.uid === uid && !l.regaloDe);
    if (!linea) return;
    const suyo = producto(linea.productoId);
    ponerLineas(quitarDelTicket(lineas(), uid));
    if (!suyo || tutorialCorriendo()) return;
    const datos = {
      id: estaComputadora.uid('cn'),
      ahora: estaComputadora.ahora(),
      motivo,
      ...nucleo.firma(),
    };
    cambiar('cancelaciones', (lista) => alFrente(lista, armarCancelacion(linea, suyo, datos)));
  }

  const peticion = (): PeticionDeTickets => ({
    ahora: estaComputadora.ahora().getTime(),
    idNuevo: estaComputadora.uid('tk'),
    cobrando: cobroEnCurso.leer(),
  });

  function mover(respuesta: RespuestaDeTickets, aviso?: string): boolean {
    if (!respuesta.ok) {
      rechazar(respuesta.motivo);
      return false;
    }
    ponerTickets(respuesta.estado);
    if (aviso) toast(aviso);
    return true;
  }
  const estado = tickets.leer;
  const tirarTicket = (id: IdDe<'ticket'>) => mover(pedirTirar(estado(), id, peticion()));

  /** Otra caja vendió, se contó el estante o se dio algo de baja: el ticket no lleva más de lo que hay. */
  let revisado: readonly unknown[] = [];
  function caberEnLaExistencia(): void {
    if (cobroEnCurso.leer() || lineas().length === 0) return;
    const ahora = [nucleo.productos(), lineas(), enEspera(), deBaja()];
    if (ahora.every((valor, i) => valor === revisado[i])) return;
    aplicar(ajustarTicket(lineas(), { buscar: producto, enEspera: enEspera(), fueraDeVenta: deBaja() }));
    revisado = [nucleo.productos(), lineas(), enEspera(), deBaja()];
  }

  /** Con el disco lleno, de una venta solo sabe la nube: llega cuando su ticket ya volvió. */
  let ventasVistas: unknown = null;
  function soltarCobrados(): void {
    if (recuperados.size === 0 || cobroEnCurso.leer() || leer('ventas') === ventasVistas) return;
    const ventas = leer('ventas');
    ventasVistas = ventas;
    const quedan = quitarCobrados(estado(), recuperados, ventas);
    if (quedan === estado()) return;
    ponerTickets(quedan);
    rechazar(YA_COBRADO);
  }

  /** Lo que un tutorial puso de muestra se va con él, aunque ya no haya pantalla donde quitarlo. */
  let antesDelTutorial: EstadoTickets | null = null;
  function olvidarMuestras(): void {
    const antes = antesDelTutorial;
    antesDelTutorial = tutorialCorriendo() ? estado() : null;
    if (antes) tickets.poner(() => antes);
  }

  return {
    /**
     * Después de cobrar. Sus renglones siguen anotados hasta que la venta queda guardada: si todo se apaga antes, vuelven.
     * Si ya se empezó otro ticket, lo anotado es suyo.
     */
    vaciar(): void {
      tickets.poner((actual) => ({ ...actual, lineas: [] }));
      void fuente.guardado().then((donde) => {
        if (donde !== 'memoria' && lineas().length === 0) recuperacion?.anotar('carrito', []);
      });
    },
    /** El ticket abierto con el precio que se ve en pantalla. */
    porCobrar: abierto,
    fueraDeVenta: deBaja,
    stockLibre: libreDe,
    /** Lo que llevan de un producto todos los tickets, abiertos y en espera. */
    enTickets: (productoId: IdDe<'producto'>) => cantidadEnTickets(productoId, enTickets()),
    hayEnEspera: (productoId: IdDe<'producto'>) => (enEspera().get(productoId) ?? 0) > 0,
    /** Algo a medias que un cambio de fondo perdería. */
    hayAlgoAbierto: () => cobroEnCurso.leer() || lineas().length > 0 || estado().espera.length > 0,
    valores: {
      carrito,
      avisosPromo: () => abierto().avisos,
      totales: () => abierto().totales,
      cancelaciones: () => leer('cancelaciones'),
      fueraDeVenta: deBaja,
      productosEnVenta: enVenta,
      ticket: () => estado().ticket,
      espera: () => estado().espera,
      pantalla: () => estado().pantalla,
      cobroEnCurso: cobroEnCurso.leer,
    },
    consultas: {
      verTicket: consulta(
        () => [lineas(), ...loQuePoneElPrecio()],
        (suyas: LineaTicket[]) => {
          const { carrito: vista, totales } = valuar(suyas);
          return { carrito: vista, totales };
        },
      ),
      disponible: consulta(() => [carrito(), enEspera(), nucleo.productos(), leer('bajas')], disponibleDe),
      productoConCodigo: consulta(() => [enVenta()], productoConCodigo),
      stockLibre: consulta(() => [carrito(), enEspera(), nucleo.productos()], libreDe),
    },
    acciones: {
      agregar,
      agregarPorCodigo,
      setCantidad,
      setPrecioManual: (uid: string, precio: Escrito<Pesos>): void =>
        aplicar({ lineas: ponerPrecioManual(lineas(), uid, precio), aviso: null }),
      setTotalPactado: (uid: string, monto: Escrito<Pesos>): void =>
        aplicar({ lineas: pactarTotal(lineas(), uid, monto), aviso: null }),
      quitarLinea,
      limpiarCarrito: (): void => ponerLineas([]),
      ponerEnEspera: () =>
        mover(pedirEspera(estado(), peticion()), 'Ticket en espera. Sigue con el siguiente cliente.'),
      retomarEspera: (id: IdDe<'ticket'> | null = null) => mover(pedirRetomar(estado(), id, peticion())),
      seleccionarTicket: (id: IdDe<'ticket'>) => mover(pedirSeleccionar(estado(), id, peticion())),
      agregarTicket: (idEnEspera: string | null = null) =>
        mover(pedirOtroTicket(estado(), idEnEspera, peticion())),
      reemplazarTicket: (idEnPantalla: string, idEnEspera: string | null = null) =>
        mover(pedirReemplazar(estado(), idEnPantalla, idEnEspera, peticion())),
      ocultarTicket: (id: IdDe<'ticket'>) => mover(pedirOcultar(estado(), id, peticion())),
      tirarTicket,
      descartarEspera: tirarTicket,
      ticketCobrado(): true {
        ponerTickets(desecharTicket(estado(), estado().ticket.id, peticion()));
        return true;
      },
      setCobroEnCurso(cobrando: boolean): void {
        abierto(); // Con el precio de este momento se termina de cobrar.
        cobroEnCurso.poner(() => cobrando);
      },
    },
    empezar() {
      const dejar = [
        nucleo.suscribir(soltarCobrados),
        nucleo.suscribir(caberEnLaExistencia),
        suscribirTutorialCorriendo(olvidarMuestras),
      ];
      return () => {
        for (const suyo of dejar) suyo();
      };
    },
  };
}
