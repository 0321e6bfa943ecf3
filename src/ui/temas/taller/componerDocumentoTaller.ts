import { generadoEl } from '../../../base/hoja/generado.ts';
import type { DocumentoReporte, SeccionReporte, SeccionTitulo } from '../../../base/tipos/reporte.ts';
import type { IdPermiso } from '../../../reglas/configuracion/permisos.datos.ts';
import { SIN_TITULO } from '../../../reglas/taller/arbol.ts';
import { abrirCuentas, type CuentasTaller, type DatosDeTaller } from '../../../reglas/taller/cuentas.ts';
import { partirLienzo } from '../../../reglas/taller/papel/geometria.ts';
import { type RangoConNombre, resolverPeriodoTaller } from '../../../reglas/taller/periodos.ts';
import type { HojaTaller, NodoComun, NodoTaller } from '../../../reglas/taller/tipos.ts';
import { elementoAPapel, type MediosDePapel } from './elementoAPapel.ts';

type TiendaQueImprime = DatosDeTaller & { puede(permiso: IdPermiso): boolean };

export interface OpcionesDeTaller extends Omit<MediosDePapel, 'verCifras'> {
  /** Vacío: "Reporte a la medida". */
  titulo?: string;
  ahora?: Date;
  /** Las secciones del reporte común que llevan ese contenido, en ese periodo. */
  seccionesComunes(contenido: string, periodo: RangoConNombre): SeccionReporte[];
}

/** El árbol del taller como documento para imprimir, en el orden en que se lee. */
export function componerDocumentoTaller(
  tienda: TiendaQueImprime,
  arbol: readonly NodoTaller[],
  { titulo = '', ahora = new Date(), seccionesComunes, ...medios }: OpcionesDeTaller,
): DocumentoReporte {
  const cuentas = abrirCuentas(tienda, ahora);
  const paraElementos = { ...medios, verCifras: tienda.puede('verCifras') };

  const seccionesDe = (nodo: NodoTaller, nivel: number): SeccionReporte[] => {
    switch (nodo.tipo) {
      case 'carpeta':
        return [
          tituloDeCarpeta(nodo, nivel),
          ...(nodo.hijos ?? []).flatMap((hijo) => seccionesDe(hijo, nivel + 1)),
        ];
      case 'pieza':
        return hojaAPapel(cuentas, nodo, paraElementos);
      case 'comun':
        return comunAPapel(nodo, ahora, seccionesComunes);
      default:
        return [];
    }
  };
  return {
    tienda: tienda.config.identidad.negocio || 'Mi tienda',
    rotulo: titulo.trim() || 'Reporte a la medida',
    periodo: '',
    detallePeriodo: '',
    generado: generadoEl(ahora),
    secciones: arbol.flatMap((nodo) => seccionesDe(nodo, 1)),
  };
}

const tituloDeCarpeta = (
  { titulo, intro }: { titulo: string; intro?: string },
  nivel: number,
): SeccionTitulo => ({
  tipo: 'titulo',
  nivel: Math.min(4, nivel) as SeccionTitulo['nivel'],
  texto: titulo?.trim() || SIN_TITULO,
  intro: intro?.trim() ?? '',
});

function hojaAPapel(cuentas: CuentasTaller, hoja: HojaTaller, medios: MediosDePapel): SeccionReporte[] {
  const todos = hoja.lienzo?.elementos ?? [];
  const puestos = todos.flatMap((elemento) => elementoAPapel(cuentas, elemento, todos, medios) ?? []);
  const titulo = hoja.mostrarTitulo === false ? '' : (hoja.titulo?.trim() ?? '');
  return partirLienzo(puestos).map((trozo, i) => ({
    tipo: 'lienzo',
    ...(i === 0 ? { titulo } : { saltoAntes: true }),
    ...trozo,
  }));
}

function comunAPapel(
  { titulo, contenido, periodo }: NodoComun,
  ahora: Date,
  seccionesComunes: OpcionesDeTaller['seccionesComunes'],
): SeccionReporte[] {
  const rango = resolverPeriodoTaller(periodo, ahora);
  if (!rango) return [];
  return seccionesComunes(contenido, rango).map(({ grupo: _, ...seccion }, i) => ({
    ...seccion,
    ...(i === 0 && titulo?.trim() && { titulo: titulo.trim() }),
    nota: ('nota' in seccion && seccion.nota) || rango.nombre,
  }));
}
