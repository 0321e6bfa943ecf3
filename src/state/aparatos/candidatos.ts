import type {
  ConexionRed,
  ConexionSerie,
  HallazgoAparatos,
  ImpresoraInstalada,
  PedidoBascula,
  PuertoClasificado,
  ReconocimientoTicketera,
  ResultadoAparato,
} from '../../base/tipos/aparatos.ts';
import { type IdPapel, type IdPeticion, PUERTO_DE_RED } from './opciones.datos.ts';
import type { AjustesBascula, AjustesTicketera } from './sanearAjustes.ts';

/** En qué orden se prueba lo que hay conectado, y cómo se sabe que es lo que se busca. */

export interface CandidatoTicketera {
  id: string;
  nombre: string;
  via: AjustesTicketera['conexion'];
  cfg: Partial<AjustesTicketera>;
  /** El ancho que dice su nombre. */
  papel: IdPapel | null;
}

/** Primero lo que cumple antes en la lista; dentro de cada grupo, como venían. */
const porGrupos = <T>(lista: readonly T[], grupos: readonly ((uno: T) => boolean)[]): T[] => {
  const grupo = (uno: T) => {
    const lugar = grupos.findIndex((es) => es(uno));
    return lugar < 0 ? grupos.length : lugar;
  };
  return lista.toSorted((a, b) => grupo(a) - grupo(b));
};

const esEntrante = ({ nota }: PuertoClasificado) => nota === 'entrante';
const esTicketera = ({ chip }: PuertoClasificado) => chip?.clase === 'ticketera';

export function candidatosTicketera({
  impresoras,
  puertos,
}: Pick<HallazgoAparatos, 'impresoras' | 'puertos'>): CandidatoTicketera[] {
  const instaladas = impresoras.filter(({ ticketera }) => ticketera);
  const libres = puertos.filter((puerto) => !esEntrante(puerto));
  return [
    ...porGrupos(instaladas, [({ predeterminada }) => predeterminada]).map(porImpresora),
    ...porGrupos(libres, [
      esTicketera,
      ({ tipo }) => tipo === 'bluetooth',
      ({ chip }) => chip?.clase === 'aparato',
    ]).map(porPuerto),
  ];
}

function porImpresora({ nombre, host, puertoTcp, papel }: ImpresoraInstalada): CandidatoTicketera {
  if (host) {
    const cfg = { conexion: 'red', host, puerto: puertoTcp ?? PUERTO_DE_RED } as const;
    return { id: `red:${host}`, nombre, via: 'red', cfg, papel };
  }
  const cfg = { conexion: 'windows', impresora: nombre, grafico: false } as const;
  return { id: `win:${nombre}`, nombre, via: 'windows', cfg, papel };
}

function porPuerto(puerto: PuertoClasificado): CandidatoTicketera {
  const { com, nombre, chip } = puerto;
  return {
    id: `com:${com}`,
    nombre: esTicketera(puerto) && chip ? chip.nombre : `${nombre || 'Aparato'} (${com})`,
    via: 'serie',
    cfg: { conexion: 'serie', com },
    papel: null,
  };
}

/** Abrir un puerto COM no prueba nada: ahí tiene que contestar. */
export function ticketeraContesto(
  { via }: Pick<CandidatoTicketera, 'via'>,
  respuesta: ResultadoAparato<ReconocimientoTicketera>,
): boolean {
  if (!respuesta.ok) return false;
  if (via === 'windows') return respuesta.via !== 'windows' || respuesta.windows.fueraDeLinea !== true;
  return via === 'red' || (respuesta.via === 'serie' && respuesta.contesta);
}

/** Los puertos donde puede estar la báscula, menos el que ya es de la ticketera. */
export const puertosParaBascula = (
  { puertos }: Pick<HallazgoAparatos, 'puertos'>,
  comTicketera = '',
): PuertoClasificado[] =>
  porGrupos(
    puertos.filter((puerto) => !esEntrante(puerto) && !esTicketera(puerto) && puerto.com !== comTicketera),
    [({ chip }) => chip?.clase === 'adaptador', ({ tipo }) => tipo === 'usb', ({ tipo }) => tipo === 'serie'],
  );

/** Los ajustes de la báscula que contestó. La unidad se queda como estaba. */
export function basculaDesdeHallazgo({
  conexion,
  peticion,
}: {
  conexion: ConexionRed | ConexionSerie;
  peticion: PedidoBascula['peticion'];
}): Partial<AjustesBascula> {
  const comun = { peticion: peticion as IdPeticion };
  if (conexion.tipo === 'red')
    return { ...comun, conexion: 'red', host: conexion.host, puerto: conexion.puerto };
  const { com, baudios, bitsDatos, paridad = 'none' } = conexion;
  return { ...comun, conexion: 'serie', com, baudios, bitsDatos: bitsDatos === 7 ? 7 : 8, paridad };
}
