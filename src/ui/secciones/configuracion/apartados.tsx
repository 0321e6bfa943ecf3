/*
 * Maps each settings section to its icon, the screen it opens and the one-line summary under its
 * name. Summaries of shop settings read the draft being edited or the saved configuration, while
 * those for appearance, devices and updates subscribe to their own state through hooks. The record
 * is keyed by IdApartado, so a section added there doesn't compile until it has an entry here.
 * useHayVersionNueva is shared with the outside, so the summary and other screens agree on when an
 * update counts as new.
 */
import type { ComponentType } from 'react';
import { formatearPesos } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { ConfigTienda } from '../../../base/tipos/config.ts';
import type { IdApartado } from '../../../reglas/configuracion/apartados.datos.ts';
import { ATAJOS_CONFIGURABLES } from '../../../reglas/configuracion/atajos.datos.ts';
import { type BorradorConfig, numeroO } from '../../../reglas/configuracion/borrador.ts';
import { useActualizaciones } from '../../../state/actualizaciones/actualizaciones.ts';
import { useAjustesAparatos } from '../../../state/aparatos/index.ts';
import { ASPECTOS } from '../../../state/apariencia/apariencia.datos.ts';
import { useRendimiento } from '../../../state/apariencia/rendimientoVivo.ts';
import { tonoPorId, useTono } from '../../../state/apariencia/tema.ts';
import {
  IconActualizar,
  IconBook,
  IconBox,
  IconCajon,
  IconDisco,
  IconImprimir,
  IconInfo,
  type Icono,
  IconPaleta,
  IconSucursales,
  IconTarjeta,
  IconTeclado,
} from '../../componentes/iconos/iconos.ts';
import { AcercaDe } from '../../marco/legal/AcercaDe.tsx';
import { PantallaActualizaciones } from './actualizaciones/PantallaActualizaciones.tsx';
import { ConfigAparatos } from './aparatos/ConfigAparatos.tsx';
import { Apariencia } from './apariencia/Apariencia.tsx';
import { EditorAtajos } from './EditorAtajos.tsx';
import { GrupoCaja } from './grupos/GrupoCaja.tsx';
import { GrupoCobro } from './grupos/GrupoCobro.tsx';
import { GrupoFiado } from './grupos/GrupoFiado.tsx';
import { GrupoInventario } from './grupos/GrupoInventario.tsx';
import type { PropiedadesDeApartado } from './grupos/tipos.ts';
import { PantallaRespaldos } from './respaldos/PantallaRespaldos.tsx';
import { SeccionPerfil } from './SeccionPerfil.tsx';

/**
 * Contenido and Resumen are components and must be rendered as such, not called as plain
 * functions: several summaries use hooks, and a direct call would mix those hooks into the
 * caller's own.
 */
interface PantallaDeApartado {
  icono: Icono;
  Contenido: ComponentType<PropiedadesDeApartado>;
  /** Lo que se lee bajo su nombre, sin abrirlo. */
  Resumen: ComponentType<{ b: BorradorConfig; guardado: ConfigTienda }>;
}

const siNo = (valor: unknown) => (valor ? 'sí' : 'no');

/**
 * The summary functions named in this table are declared further down. That works because function
 * declarations are hoisted; turned into const arrows, they would fail when the module loads.
 */
export const PANTALLAS_DE_APARTADO: Readonly<Record<IdApartado, PantallaDeApartado>> = {
  usuario: {
    icono: IconSucursales,
    Contenido: SeccionPerfil,
    // An empty business name also falls to "Sin nombre", since || treats '' as missing.
    Resumen: ({ guardado }) => guardado.identidad.negocio || 'Sin nombre',
  },
  cobro: {
    icono: IconTarjeta,
    Contenido: GrupoCobro,
    // Reads the draft, so the line changes as soon as a switch moves, before saving.
    Resumen: ({ b: { pos } }) =>
      `Tarjeta ${siNo(pos.aceptaTarjeta)} · transferencia ${siNo(pos.aceptaTransferencia)}`,
  },
  inventario: {
    icono: IconBox,
    Contenido: GrupoInventario,
    Resumen: ({ b, guardado }) => {
      // The draft figure goes to numeroO with the saved one as its fallback, so the summary can
      // still show a number while the field is being edited. The same pairing serves the fiado and
      // caja summaries.
      const margen = numeroO(b.precios.margenObjetivo, guardado.precios.margenObjetivo);
      return `Margen ${margen}% · rojo con ${numeroO(b.inventario.rojo, guardado.inventario.rojo)}`;
    },
  },
  fiado: {
    icono: IconBook,
    Contenido: GrupoFiado,
    Resumen: ({ b: { fiado }, guardado }) => {
      const limite = formatearPesos(numeroO(fiado.limiteDefault, guardado.fiado.limiteDefault));
      const dias = numeroO(fiado.diasTolerancia, guardado.fiado.diasTolerancia);
      return `Límite ${limite} · rojo a los ${contarCon(dias, 'día')}`;
    },
  },
  caja: {
    icono: IconCajon,
    Contenido: GrupoCaja,
    Resumen: ({ b: { caja }, guardado }) =>
      `Fondo ${formatearPesos(numeroO(caja.fondoBase, guardado.caja.fondoBase))} · a ciegas ${siNo(caja.corteCiego)}`,
  },
  rendimiento: { icono: IconPaleta, Contenido: Apariencia, Resumen: ResumenDeApariencia },
  aparatos: { icono: IconImprimir, Contenido: ConfigAparatos, Resumen: ResumenDeAparatos },
  atajos: {
    icono: IconTeclado,
    Contenido: EditorAtajos,
    Resumen: ({ guardado: { atajos } }) => {
      // Counts configurable shortcuts that have a key; an empty assignment doesn't count. One
      // gives "asignada", while zero or five give "asignadas".
      const cuantas = ATAJOS_CONFIGURABLES.filter(({ id }) => atajos[id]).length;
      return `${contarCon(cuantas, 'tecla')} ${cuantas === 1 ? 'asignada' : 'asignadas'}`;
    },
  },
  respaldo: {
    icono: IconDisco,
    Contenido: PantallaRespaldos,
    Resumen: () => 'Copias en este equipo o en una USB',
  },
  actualizaciones: {
    icono: IconActualizar,
    Contenido: PantallaActualizaciones,
    Resumen: ResumenDeActualizaciones,
  },
  acerca: {
    icono: IconInfo,
    Contenido: AcercaDe,
    Resumen: () => 'Contacto y documentos legales',
  },
};

function ResumenDeApariencia() {
  const { aspecto } = useRendimiento();
  const tono = useTono();
  // If the stored look isn't in ASPECTOS, the name falls back to "Sistema".
  return `${ASPECTOS.find(({ id }) => id === aspecto)?.nombre ?? 'Sistema'} · tono ${tonoPorId(tono).nombre}`;
}

function ResumenDeAparatos() {
  const { ticketera, cajon, bascula } = useAjustesAparatos();
  // Each entry is a name or false. Printer and scale active give "Ticketera · Báscula"; with none,
  // the joined text is empty and "Ninguno en uso" takes over.
  const enUso = [ticketera.activa && 'Ticketera', cajon.activo && 'Cajón', bascula.activa && 'Báscula'];
  return enUso.filter(Boolean).join(' · ') || 'Ninguno en uso';
}

export function useHayVersionNueva(): boolean {
  const { fase } = useActualizaciones();
  return fase === 'disponible' || fase === 'lista';
}

function ResumenDeActualizaciones() {
  // The version may still be undefined; the empty default and the trim then leave "Tarvi" without
  // a trailing space.
  const { versionActual = '' } = useActualizaciones();
  return useHayVersionNueva() ? 'Hay una versión nueva' : `Tarvi ${versionActual}`.trim();
}
