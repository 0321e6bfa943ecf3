/*
 * Keeps the session register in step with whoever is signed in at this computer. Once empezar
 * runs, and again at each notification from the nucleo, it records a missing entry, closes the
 * session left by a window that shut, and signs out a user whose access was turned off. Entries
 * and exits go to the shared 'sesiones' list, while the live session stays in estaComputadora;
 * cerrarSesion touches both.
 */
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { RegistroSesion } from '../../base/tipos/sesiones.ts';
import { alFrente } from '../documento/listas.ts';
import { consulta } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';

/** Quién está frente a esta pantalla, qué puede hacer y desde cuándo. */
export function crearSesion(nucleo: Nucleo) {
  const { estaComputadora, cambiar, leer } = nucleo;

  // Only a record without salida is stamped, so a second call keeps the first exit time and
  // reason. With no such record the same list goes back untouched.
  const apuntarQuienSale = (id: IdDe<'sesion'>, salida: Date, motivoSalida: string) =>
    cambiar('sesiones', (lista) =>
      lista.some((s) => s.id === id && !s.salida)
        ? lista.map((s) => (s.id === id && !s.salida ? { ...s, salida, motivoSalida } : s))
        : lista,
    );

  function cerrarSesion(motivo = 'Cerró sesión'): void {
    const sesion = estaComputadora.sesion.actual();
    if (!sesion) return;
    apuntarQuienSale(sesion.sesionId, estaComputadora.ahora(), motivo);
    if (sesion.token) estaComputadora.sesion.salir(sesion.token);
    estaComputadora.sesion.terminar();
  }

  function apuntarQuienEntra(): void {
    const sesion = estaComputadora.sesion.actual();
    // This runs on each notification, so the id check is what stops a second entry for the same
    // session.
    if (!nucleo.protegido() || !sesion || leer('sesiones').some((s) => s.id === sesion.sesionId)) return;
    const registro: RegistroSesion = {
      id: sesion.sesionId,
      accesoId: sesion.acceso.id,
      nombre: sesion.acceso.nombre,
      rol: sesion.acceso.rol,
      entrada: sesion.desde,
      salida: null,
      motivoSalida: null,
      modo: sesion.modo,
    };
    cambiar('sesiones', (lista) => alFrente(lista, registro));
  }

  let huerfanaAvisada = false;
  /** La sesión de una ventana que se cerró sin salir termina aquí; su registro puede tardar en llegar. */
  function cerrarHuerfana(): void {
    const huerfana = estaComputadora.sesion.huerfana();
    if (!huerfana) return;
    // The register may take several passes to arrive; the flag keeps salir from being repeated for
    // the same token meanwhile.
    if (!huerfanaAvisada && huerfana.token) estaComputadora.sesion.salir(huerfana.token);
    huerfanaAvisada = true;
    // Returning before olvidarHuerfana leaves the orphan in place, so the next notification tries
    // again.
    if (!leer('sesiones').some((s) => s.id === huerfana.sesionId)) return;
    const salida = huerfana.visto > 0 ? new Date(huerfana.visto) : estaComputadora.ahora();
    apuntarQuienSale(huerfana.sesionId, salida, 'Se cerró la ventana sin cerrar sesión');
    estaComputadora.sesion.olvidarHuerfana();
  }

  function echarDesactivado(): void {
    const sesion = estaComputadora.sesion.actual();
    // An access missing from the list gives undefined and signs nobody out; only an explicit false
    // does.
    const acceso = sesion && leer('accesos').find((a) => a.id === sesion.acceso.id);
    if (nucleo.protegido() && acceso?.activo === false) cerrarSesion('Su acceso se desactivó');
  }

  return {
    valores: {
      usuario: nucleo.usuario,
      esDueno: nucleo.esDueno,
      protegido: nucleo.protegido,
      sesion: estaComputadora.sesion.actual,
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
        apuntarQuienEntra();
        cerrarHuerfana();
        echarDesactivado();
      };
      alDia();
      return nucleo.suscribir(alDia);
    },
  };
}
