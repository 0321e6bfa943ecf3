/*
 * Installs a ready update or requests the download of an available one. There are no questions:
 * the derivation reads the phase and version from the update state, and those two values steer the
 * objection, the summary and the action. An open sale blocks it, and because one may start while
 * the install is being prepared, that check is repeated through a getter of the current store and
 * not a snapshot.
 */
import {
  type Actualizaciones,
  estadoActualizacionAhora,
  pedirInstalacion,
} from '../../state/actualizaciones/actualizaciones.ts';
import { instalarActualizacion } from '../../state/actualizaciones/instalar.ts';
import {
  type DatosDeFlujo,
  type FlujoGuiado,
  noSeHizo,
  type ResultadoFlujo,
  seHizo,
} from '../../ui/compartido/guiado/tipos.ts';
import { ventaAMedias } from '../../ui/secciones/configuracion/actualizaciones/motivoParaNoInstalar.ts';

interface ActualizacionDerivada {
  fase: Actualizaciones['fase'];
  version: string | null;
}

/**
 * Phases that block whatever the version; the rest fall through to the version and open-sale
 * checks.
 */
const OCUPADA: Partial<Record<Actualizaciones['fase'], string>> = {
  'no-disponible': 'Las actualizaciones solo se instalan en la app de escritorio.',
  instalando: 'Ya se está instalando.',
  descargando: 'Ya se está bajando: en cuanto termine te la ofrece.',
};

async function instalar(version: string, storeActual: () => Parameters<typeof ventaAMedias>[0]) {
  // The callback reads the store when it is called, so a ticket started after the user accepted
  // still counts.
  const resultado = await instalarActualizacion(() => ventaAMedias(storeActual()));
  if (resultado.ok !== false)
    return seHizo(`Instalando Tarvi ${version}: el sistema se cierra y vuelve a abrir solo.`);
  // Reread to name what is blocking. If the sale ended meanwhile this is null and the general
  // message is used.
  const porQue = resultado.codigo === 'Ocupado' ? ventaAMedias(storeActual()) : null;
  return noSeHizo(porQue ?? 'No se pudo instalar. Inténtalo desde Configuración › Actualizaciones.');
}

function bajar(version: string): ResultadoFlujo {
  // Termina cuando ya se bajó, y eso puede tardar: no se espera.
  void pedirInstalacion();
  return seHizo(
    `Listo: se está bajando Tarvi ${version}. Cuando termine se instala sola, salvo que haya un ticket o un cobro abierto.`,
    { modulo: 'configuracion', vista: 'actualizaciones', etiqueta: 'Actualizaciones' },
  );
}

/** Pone la versión nueva de Tarvi. */
export const FLUJO_ACTUALIZAR: FlujoGuiado<DatosDeFlujo, ActualizacionDerivada> = {
  id: 'actualizar',
  titulo: 'Actualizar el sistema',
  rapido: true,
  exito: 'Actualización pedida',
  pasos: [],
  inicial: () => ({}),
  // Ignores the flow data; calling it again picks up a phase change.
  derivar() {
    const { fase, nueva } = estadoActualizacionAhora();
    return { fase, version: nueva?.version ?? null };
  },
  resumen: (_, { fase, version }) =>
    version
      ? [
          { clave: 'version', etiqueta: 'Versión nueva', valor: `Tarvi ${version}`, fuerte: true },
          {
            clave: 'como',
            etiqueta: 'Se hace',
            valor: fase === 'lista' ? 'Instalar y reabrir el sistema' : 'Bajarla e instalarla al terminar',
          },
          { clave: 'datos', etiqueta: 'Tus datos', valor: 'No se tocan', tono: 'ok' },
        ]
      : [],
  objecion(_, { fase, version }, ctx) {
    if (OCUPADA[fase]) return OCUPADA[fase];
    return version
      ? ventaAMedias(ctx)
      : 'Ya tienes la versión más reciente (o todavía no reviso si hay otra: se revisa sola al abrir).';
  },
  async ejecutar(_, __, { fase, version }, { avisar, storeActual }) {
    if (version && fase === 'lista') {
      avisar('Instalando…');
      return instalar(version, storeActual);
    }
    if (version && fase === 'disponible') return bajar(version);
    // Reached without a version or in phases such as 'error', where neither action applies.
    return noSeHizo('Todavía no la puedo bajar. Inténtalo desde Configuración › Actualizaciones.');
  },
  hecho: (_, { version }) => (version ? `Tarvi ${version}` : ''),
  propuesta: (_, { version }) => (version ? `instalar Tarvi ${version}` : ''),
};
