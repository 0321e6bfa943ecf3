import type { IdDe } from '../../base/tipos/comunes.ts';
import type { RegistroSesion } from '../../base/tipos/sesiones.ts';
import { alFrente } from '../documento/listas.ts';
import { consulta } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';

/** Quién está frente a esta pantalla, qué puede hacer y desde cuándo. */
export function crearSesion(nucleo: Nucleo) {
  const { medio, cambiar, leer } = nucleo;

  const cerrarTurno = (id: IdDe<'sesion'>, salida: Date, motivoSalida: string) =>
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

  return {
    valores: {
      usuario: nucleo.usuario,
      esDueno: nucleo.esDueno,
      protegido: nucleo.protegido,
      sesion: medio.sesion.actual,
      permisos: nucleo.permisos,
      discreto: nucleo.discreto,
    },
    consultas: {
      puede: consulta(() => [nucleo.permisos()], nucleo.puede),
      oculta: consulta(() => [nucleo.discreto()], nucleo.oculta),
    },
    acciones: { cerrarSesion },
    empezar(): () => void {
      const alDia = () => {
        abrirTurno();
        cerrarHuerfana();
        echarDesactivado();
      };
      alDia();
      return nucleo.suscribir(alDia);
    },
  };
}
