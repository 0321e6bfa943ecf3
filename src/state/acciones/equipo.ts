import type { ConfigTienda, SeccionConfig } from '../../base/tipos/config.ts';
import type { RegistroSesion } from '../../base/tipos/sesiones.ts';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { SECCIONES_LIBRES } from '../../reglas/configuracion/permisos.datos.ts';
import { sanearSeccion } from '../../reglas/configuracion/sanear.ts';
import { entreHoras } from '../../reglas/ventas/porHora.ts';
import { totalesPorMetodo } from '../../reglas/ventas/resumen.ts';
import { alFrente } from '../repositorio/listas.ts';
import { consulta } from '../tienda/derivar.ts';
import type { Nucleo } from '../tienda/nucleo.ts';
import type { Bitacora } from './bitacora.ts';

export type Equipo = ReturnType<typeof crearEquipo>;

/** Quién usa la tienda, cómo está configurada y desde cuándo están cargadas sus ventas. */
export function crearEquipo(nucleo: Nucleo, { bitacora }: { bitacora: Bitacora }) {
  const { medio, fuente, cambiar, leer, rechazar } = nucleo;

  function guardarConfig<S extends SeccionConfig>(seccion: S, cambios: Partial<ConfigTienda[S]>): boolean {
    const libre = SECCIONES_LIBRES.includes(seccion);
    if (!nucleo.esDueno() && seccion === 'equipo') {
      rechazar('Los avisos y los permisos del equipo solo los cambia el dueño.');
      return false;
    }
    if (!nucleo.esDueno() && !libre && !nucleo.puede('configuracion')) {
      rechazar('No tienes permiso para cambiar la configuración. Pídeselo al dueño.');
      return false;
    }
    const actual = nucleo.config()[seccion] ?? CONFIG_INICIAL[seccion];
    if (!actual) return true;
    if (!nucleo.esDueno() && !libre) anotarCambio(seccion, actual, cambios);
    const nueva = sanearSeccion(seccion, { ...actual, ...cambios }, actual);
    cambiar('config', (config) => ({ ...config, [seccion]: nueva }));
    return true;
  }

  function anotarCambio(seccion: string, actual: object, cambios: object): void {
    const antes = actual as Record<string, unknown>;
    const claves = Object.entries(cambios)
      .filter(([clave, valor]) => JSON.stringify(valor) !== JSON.stringify(antes[clave]))
      .map(([clave]) => clave);
    if (claves.length === 0) return;
    bitacora.acciones.registrarMovimiento({
      tipo: 'configuracion',
      nombre: `Configuración: ${seccion}`,
      monto: 0,
      detalle: `Cambió ${claves.join(', ')}`,
    });
  }

  const cerrarTurno = (id: string, salida: Date, motivoSalida: string) =>
    cambiar('sesiones', (lista) =>
      lista.some((s) => s.id === id && !s.salida)
        ? lista.map((s) => (s.id === id && !s.salida ? { ...s, salida, motivoSalida } : s))
        : lista,
    );

  function cerrarSesion(motivo = 'Cerró sesión'): void {
    const sesion = medio.sesion.actual();
    if (!sesion) return;
    cerrarTurno(sesion.sesionId, medio.ahora(), motivo);
    if (sesion.token) medio.sesion.salir(sesion.token);
    medio.sesion.terminar();
  }

  function abrirTurno(): void {
    const sesion = medio.sesion.actual();
    if (!nucleo.protegido() || !sesion || leer('sesiones').some((s) => s.id === sesion.sesionId)) return;
    const turno: RegistroSesion = {
      id: sesion.sesionId,
      accesoId: sesion.acceso.id,
      nombre: sesion.acceso.nombre,
      rol: sesion.acceso.rol,
      entrada: sesion.desde,
      salida: null,
      motivoSalida: null,
      modo: sesion.modo,
    };
    cambiar('sesiones', (lista) => alFrente(lista, turno));
  }

  let huerfanaAvisada = false;
  /** La sesión de una ventana que se cerró sin salir termina aquí; su turno puede tardar en llegar. */
  function cerrarHuerfana(): void {
    const huerfana = medio.sesion.huerfana();
    if (!huerfana) return;
    if (!huerfanaAvisada && huerfana.token) medio.sesion.salir(huerfana.token);
    huerfanaAvisada = true;
    if (!leer('sesiones').some((s) => s.id === huerfana.sesionId)) return;
    const salida = huerfana.visto > 0 ? new Date(huerfana.visto) : medio.ahora();
    cerrarTurno(huerfana.sesionId, salida, 'Se cerró la ventana sin cerrar sesión');
    medio.sesion.olvidarHuerfana();
  }

  function echarDesactivado(): void {
    const sesion = medio.sesion.actual();
    const acceso = sesion && leer('accesos').find((a) => a.id === sesion.acceso.id);
    if (nucleo.protegido() && acceso?.activo === false) cerrarSesion('Su acceso se desactivó');
  }

  /** Todas las ventas del turno abierto deben estar cargadas, aunque lleve meses sin cerrarse. */
  function alcanzarTurno(): void {
    const { abierta, desde } = leer('caja');
    const ventana = fuente.ventana();
    if (abierta && desde && ventana && desde < ventana.desde) void fuente.ampliar(desde);
  }

  function ventasEnRango(desde: Date, hasta: Date) {
    const ventana = fuente.ventana();
    // Después de contestar: una pregunta no cambia nada mientras se dibuja la pantalla.
    if (ventana && desde < ventana.desde) queueMicrotask(() => void fuente.ampliar(desde));
    return entreHoras(nucleo.ventas(), desde, hasta);
  }
  const leeVentas = () => [nucleo.ventas(), fuente.ventana()?.desde];

  return {
    valores: {
      config: nucleo.config,
      permisos: nucleo.permisos,
      discreto: nucleo.discreto,
      usuario: nucleo.usuario,
      esDueno: nucleo.esDueno,
      protegido: nucleo.protegido,
      sesion: medio.sesion.actual,
      accesos: () => leer('accesos'),
      eventosAcceso: () => leer('eventosAcceso'),
      sesiones: () => leer('sesiones'),
      tiendaId: () => fuente.tiendaId,
      toasts: nucleo.toasts.leer,
      historialVentas: () => fuente.ventana(),
    },
    consultas: {
      puede: consulta(() => [nucleo.permisos()], nucleo.puede),
      oculta: consulta(() => [nucleo.discreto()], nucleo.oculta),
      ventasEnRango: consulta(leeVentas, ventasEnRango),
      pagosEnRango: consulta(leeVentas, (desde: Date, hasta: Date) =>
        totalesPorMetodo(ventasEnRango(desde, hasta)),
      ),
    },
    acciones: {
      guardarConfig,
      cerrarSesion,
      toast: nucleo.toast,
      listarComputadoras: () => medio.computadoras(fuente.tiendaId),
      asegurarHistorial: (desde: Date) => fuente.ampliar(desde),
    },
    empezar(): () => void {
      const alDia = () => {
        abrirTurno();
        cerrarHuerfana();
        echarDesactivado();
        alcanzarTurno();
      };
      alDia();
      return nucleo.suscribir(alDia);
    },
  };
}
