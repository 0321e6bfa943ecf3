/*
 * Handles the settings that live in this computer instead of in the shop's configuration: visual
 * effects, the slowness warning, what the ticketera and the cajón do on charging, and the
 * computer's name. The handlers ignore the tienda they receive and read and write through the
 * state modules at the time of each call. efecto and alCobrar build the ones that differ only in a
 * key, and DE_COMPUTADORA ties each to its field name.
 */
import { nombreLimpio } from '../../../reglas/accesos/computadoras.ts';
import { ajustarAparato, leerAjustesAparatos } from '../../../state/aparatos/ajustes.ts';
import { cajonListo, ticketeraLista } from '../../../state/aparatos/listos.ts';
import { ASPECTOS } from '../../../state/apariencia/apariencia.datos.ts';
import {
  cambiarRendimiento,
  type Efectos,
  efectosVigentes,
  esAspectoLigero,
  rendimientoAhora,
} from '../../../state/apariencia/rendimientoVivo.ts';
import { dispositivoLocal, registrarDispositivo } from '../../../state/dispositivos/dispositivosTienda.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import type { ClavesDe } from '../campos.datos.ts';
import type { Destino, Editable, ManejadorCampo } from '../tipos.ts';

type DeComputadora<V> = ManejadorCampo<Editable, V>;

const EN_APARIENCIA: Destino = { modulo: 'configuracion', vista: 'rendimiento', etiqueta: 'Apariencia' };
const EN_APARATOS: Destino = { modulo: 'configuracion', vista: 'aparatos', etiqueta: 'Aparatos' };
const EN_SUCURSALES: Destino = { modulo: 'sucursales', etiqueta: 'Más sucursales' };

const efecto = (cual: keyof Efectos): DeComputadora<boolean> => ({
  destino: EN_APARIENCIA,
  // Reads the effect as it is in force now, not just the stored preference, so the answer agrees
  // with what validar says about light aspects.
  leer: () => efectosVigentes(rendimientoAhora())[cual],
  validar(encender) {
    const { aspecto } = rendimientoAhora();
    const suNombre = ASPECTOS.find(({ id }) => id === aspecto)?.nombre ?? 'plano';
    // Only turning on can be refused; turning off passes with any aspect.
    return encender && esAspectoLigero(aspecto)
      ? `Con el aspecto ${suNombre} eso va apagado. Cambia primero el aspecto (por ejemplo a «Sistema»).`
      : null;
  },
  aplicar(_, __, encender) {
    cambiarRendimiento({ [cual]: encender });
    return true;
  },
});

const avisoDeLentitud: DeComputadora<boolean> = {
  destino: EN_APARIENCIA,
  leer: () => rendimientoAhora().avisar,
  validar: () => null,
  aplicar(_, __, avisar) {
    // silenciadoHasta goes back to 0 whether the warning is turned on or off, so an earlier
    // silence does not outlast the change.
    cambiarRendimiento({ avisar, silenciadoHasta: 0 });
    return true;
  },
};

/**
 * estaListo is a function because the table below is built once, on loading: a plain boolean would
 * keep the state of that moment. It is asked only when turning on, so a disconnected device can
 * still be turned off.
 */
const alCobrar = (
  aparato: 'ticketera' | 'cajon',
  suNombre: string,
  estaListo: () => boolean,
): DeComputadora<boolean> => ({
  destino: EN_APARATOS,
  leer: () => leerAjustesAparatos()[aparato].alCobrar,
  validar: (encender) =>
    encender && !estaListo()
      ? `Primero conecta ${suNombre} en Configuración › Aparatos: se prueba con el aparato delante.`
      : null,
  aplicar(_, __, encender) {
    ajustarAparato(aparato, { alCobrar: encender });
    return true;
  },
});

const nombreDeEquipo: DeComputadora<string> = {
  destino: EN_SUCURSALES,
  leer: () => dispositivoLocal(tiendaGuardada())?.nombre ?? '',
  validar(valor) {
    // Comes before the check for an empty name, since without a saved shop no name would do.
    if (!tiendaGuardada()) return 'Esta computadora todavía no entra a ninguna tienda.';
    return valor.trim() ? null : 'Ponle un nombre.';
  },
  comoQueda: (valor) => nombreLimpio(valor),
  mostrarValor: (valor) => valor || 'sin nombre',
  // The one aplicar here that can answer false: it does so when registrarDispositivo returns null.
  aplicar: (_, __, valor) => registrarDispositivo(tiendaGuardada(), valor) !== null,
};

export const DE_COMPUTADORA: Record<ClavesDe<'pantalla'>, ManejadorCampo> = {
  'pantalla.animaciones': efecto('animaciones'),
  'pantalla.vidrio': efecto('vidrio'),
  'pantalla.sombras': efecto('sombras'),
  'pantalla.aviso_lentitud': avisoDeLentitud,
  'pantalla.nombre_equipo': nombreDeEquipo,
  'pantalla.imprimir_ticket': alCobrar('ticketera', 'la ticketera', () => ticketeraLista()),
  'pantalla.abrir_cajon': alCobrar('cajon', 'el cajón', () => cajonListo()),
};
