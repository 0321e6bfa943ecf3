import { claveDia } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { Recepcion } from '../../base/tipos/proveedores.ts';
import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import { configDeCopia } from '../../reglas/configuracion/sanear.ts';
import { proveedoresALaVista } from '../../reglas/proveedores/cuentaDeProveedor.ts';
import { emparejarCompras } from '../../reglas/proveedores/deudas.ts';
import { intercambiosDeHoy } from '../../reglas/proveedores/nombresDeHoy.ts';
import { juntarConEjemplos, quitarEjemplosDeLista } from '../../reglas/tutorial/ejemplos.ts';
import { sumarVenta } from '../../reglas/ventas/resumen.ts';
import { enSuLugar } from '../documento/listas.ts';
import type { Actualizador } from '../repositorio/tipos.ts';
import { ejemplosActuales, hayEjemplos, suscribirEjemplos } from '../tutorial/ejemplos.ts';
import { derivar } from './derivar.ts';
import type { EstaComputadora } from './estaComputadora.ts';
import type { Fuente } from './fuente.ts';
import { crearIndice } from './indice.ts';
import { horaCreible } from './reloj.ts';
import { crearSellos } from './sellos.ts';
import { crearUsuario } from './usuario.ts';

export interface Toast {
  id: string;
  texto: string;
  /** "nota" no salió bien ni mal: solo explica. */
  tipo: 'ok' | 'bad' | 'nota';
}

/** Algo que la página recuerda y no se guarda: el ticket abierto, los avisos. */
export interface Estado<T> {
  leer(): T;
  poner(cambio: (actual: T) => T): void;
}

export type Nucleo = ReturnType<typeof crearNucleo>;

const SOLO_EN_MEMORIA =
  'El disco está lleno y no hay internet: lo último que hiciste solo está en la memoria. No cierres Tarvi.';
const DURA_TOAST_MS = 2600;
const CON_EJEMPLOS = new Set<Coleccion>(['productos', 'clientes', 'proveedores', 'ventas']);

/** Lo que todas las acciones comparten: las colecciones, quién las cambia, el reloj y los avisos. */
export function crearNucleo(fuente: Fuente, computadora: EstaComputadora) {
  const escuchas = new Set<() => void>();
  let avisoPendiente = false;

  /** Muchos cambios hechos de corrido se pintan una sola vez. */
  function avisarCambio(): void {
    if (avisoPendiente) return;
    avisoPendiente = true;
    queueMicrotask(() => {
      avisoPendiente = false;
      for (const escucha of [...escuchas]) escucha();
    });
  }

  function crearEstado<T>(inicial: T): Estado<T> {
    let valor = inicial;
    return {
      leer: () => valor,
      poner(cambio) {
        const nuevo = cambio(valor);
        if (Object.is(nuevo, valor)) return;
        valor = nuevo;
        avisarCambio();
      },
    };
  }

  const leer = <C extends Coleccion>(coleccion: C): DatosTienda[C] => fuente.leer(coleccion);
  const estaComputadora: EstaComputadora = {
    ...computadora,
    ahora: () => horaCreible(computadora.ahora(), leer('caja'), leer('cortes')),
  };

  /** Los ejemplos de un tutorial se ven, pero nunca llegan a guardarse. */
  function cambiar<C extends Coleccion>(coleccion: C, cambio: Actualizador<C>): void {
    if (!hayEjemplos() || !CON_EJEMPLOS.has(coleccion)) {
      fuente.cambiar(coleccion, cambio);
      return;
    }
    fuente.cambiar(coleccion, (actual) => {
      const limpia = quitarEjemplosDeLista(cambio(actual) as readonly { id: string }[]);
      return limpia as unknown as DatosTienda[C];
    });
  }

  const conEjemplos = <C extends 'productos' | 'clientes' | 'proveedores'>(coleccion: C) =>
    derivar(
      () => [leer(coleccion), ejemplosActuales()[coleccion]],
      (guardados, ejemplos) => juntarConEjemplos<{ id: string }>(guardados, ejemplos) as DatosTienda[C],
    );
  const productos = conEjemplos('productos');
  const clientes = conEjemplos('clientes');
  const recepciones = derivar(() => [leer('recepciones')], emparejarCompras);
  const todosLosProveedores = conEjemplos('proveedores');
  const proveedores = derivar(
    () => [todosLosProveedores(), recepciones(), leer('intercambios'), leer('devolucionesProveedor')],
    proveedoresALaVista,
  );
  const ventas = derivar(
    () => [leer('ventas'), ejemplosActuales().ventas],
    (guardadas, ejemplos) =>
      ejemplos.length === 0
        ? guardadas
        : [...guardadas, ...ejemplos].sort((a, b) => b.hora.getTime() - a.hora.getTime()),
  );
  const resumenes = derivar(
    () => [leer('resumenes'), ejemplosActuales().ventas],
    (guardados, ejemplos) => {
      if (ejemplos.length === 0) return guardados;
      const dias = { ...guardados };
      for (const venta of ejemplos)
        dias[claveDia(venta.hora)] = sumarVenta(dias[claveDia(venta.hora)], venta);
      return dias;
    },
  );

  const lugarDeProducto = crearIndice(productos, (p) => p.id);
  const lugarDeCodigo = crearIndice(productos, (p) => p.codigo?.trim());
  const lugarDeCliente = crearIndice(clientes, (c) => c.id);
  const producto = (id: IdDe<'producto'>): Producto | undefined => productos()[lugarDeProducto(id)];
  const intercambios = derivar(
    () => [leer('intercambios'), proveedores(), productos()],
    (lista, deHoy) => intercambiosDeHoy(lista, deHoy, producto),
  );
  const cambiarProductos = (
    ids: readonly IdDe<'producto'>[],
    cambio: (producto: Producto) => Producto,
  ): void => cambiar('productos', (lista) => enSuLugar(lista, ids.map(lugarDeProducto), cambio));

  const toasts = crearEstado<readonly Toast[]>([]);
  /** Regresa cómo quitarlo, si deja de ser cierto antes de irse solo. */
  function toast(texto: string, tipo: Toast['tipo'] = 'ok'): () => void {
    const id = estaComputadora.uid('t');
    // En el mostrador, lo que no se pudo tapa a lo demás mientras se ve: lo que sigue espera su rato.
    const tapado = tipo !== 'bad' && toasts.leer().some((t) => t.tipo === 'bad');
    toasts.poner((lista) => [...lista, { id, texto, tipo }]);
    const quitar = () => toasts.poner((lista) => lista.filter((t) => t.id !== id));
    estaComputadora.despues(tapado ? DURA_TOAST_MS * 2 : DURA_TOAST_MS, quitar);
    return quitar;
  }

  /** Dice lo que se hizo cuando ya no se puede perder. Sin texto, la pantalla ya lo dijo. */
  async function anunciar(texto: string | null, tipo?: Toast['tipo']): Promise<void> {
    const seguro = (await fuente.guardado()) !== 'memoria';
    if (seguro && texto) toast(texto, tipo);
    // De un solo golpe pueden ser varios.
    if (!seguro && !toasts.leer().some((t) => t.texto === SOLO_EN_MEMORIA)) toast(SOLO_EN_MEMORIA, 'bad');
  }

  // Una tienda de una versión anterior puede no traer todas las secciones.
  const config = derivar(() => [leer('config')], configDeCopia);
  const quien = crearUsuario({
    accesos: () => leer('accesos'),
    config,
    sesion: estaComputadora.sesion.actual,
  });

  /** Empieza a seguir los cambios que vienen de fuera. Regresa cómo dejar de hacerlo. */
  function empezar(): () => void {
    const dejar = [
      fuente.suscribir(avisarCambio),
      estaComputadora.sesion.suscribir(avisarCambio),
      suscribirEjemplos(avisarCambio),
    ];
    return () => {
      for (const soltar of dejar) soltar();
    };
  }

  return {
    ...quien,
    ...crearSellos(fuente),
    fuente,
    estaComputadora,
    empezar,
    suscribir(escucha: () => void): () => void {
      escuchas.add(escucha);
      return () => void escuchas.delete(escucha);
    },
    crearEstado,

    /** Lo guardado, sin ejemplos. */
    leer,
    cambiar,
    config,
    /** Lo que se muestra, con los ejemplos del tutorial si los hay. */
    productos,
    clientes,
    proveedores,
    intercambios,
    recepciones,
    ventas,
    resumenes,
    producto,
    porCodigo: (codigo: string): Producto | undefined => productos()[lugarDeCodigo(codigo)],
    cliente: (id: IdDe<'cliente'>): Cliente | undefined => clientes()[lugarDeCliente(id)],
    cambiarProductos,
    cambiarProducto: (id: IdDe<'producto'>, cambio: (producto: Producto) => Producto): void =>
      cambiarProductos([id], cambio),
    cambiarCliente: (id: IdDe<'cliente'>, cambio: (cliente: Cliente) => Cliente): void =>
      cambiar('clientes', (lista) => enSuLugar(lista, [lugarDeCliente(id)], cambio)),
    cambiarRecepciones: (cambio: (recepciones: readonly Recepcion[]) => readonly Recepcion[]): void =>
      cambiar('recepciones', (lista) => cambio(emparejarCompras(lista))),

    toasts,
    toast,
    anunciar: (texto: string | null, tipo?: Toast['tipo']): void => void anunciar(texto, tipo),
    /** Rechaza una acción: lo dice en pantalla. Las acciones regresan después su null o su false. */
    rechazar: (motivo: string): void => void toast(motivo, 'bad'),
  };
}
