/*
 * Wires the guided flow for changing one stored value. The engine's functions turn a request into
 * initial data, derive its state, save it and phrase the proposal. The code here adds the steps,
 * the summary rows and the objection, both built from the derived state alone. Nothing is read
 * from the store at this level except through the functions it hands over.
 */
import { mayusculaInicial } from '../../base/texto.ts';
import type { FlujoGuiado, RenglonResumen } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_EDITAR } from './editar.pasos.tsx';
import {
  type DatosEdicion,
  derivarEdicion,
  type EdicionDerivada,
  guardarEdicion,
  inicialEdicion,
  proponerEdicion,
} from './motor.ts';

/**
 * Without a field there are no rows. `valor` is null while the new value is missing or rejected,
 * so a refused figure does not appear as the outcome.
 */
function resumen(_: DatosEdicion, d: EdicionDerivada): RenglonResumen[] {
  const { campo, registro, hayValor, error, aviso } = d;
  if (!campo) return [];
  return [
    {
      clave: 'cual',
      etiqueta: campo.entidad.rotulo,
      valor: registro?.nombre,
      detalle: registro ? campo.entidad.senas?.(registro) : undefined,
      fuerte: true,
    },
    { clave: 'dato', etiqueta: 'Dato', valor: mayusculaInicial(campo.nombre) },
    { clave: 'antes', etiqueta: 'Ahora', valor: registro && d.antes },
    {
      clave: 'valor',
      etiqueta: 'Pasa a',
      valor: hayValor && !error ? d.despues : null,
      tono: 'ok',
      fuerte: true,
    },
    { clave: 'aviso', etiqueta: 'Ojo', valor: aviso, tono: 'warn' },
  ];
}

/**
 * The empty list is checked first: with no suppliers there is no record to find, and the
 * `!registro` exit would hide that reason.
 */
function objecion(_: DatosEdicion, d: EdicionDerivada): string | null {
  const { campo, necesitaCual, lista, registro, hayValor, error, igual } = d;
  if (campo && necesitaCual && lista.length === 0)
    return `Todavía no tienes ${campo.entidad.plural ?? 'nada que cambiar ahí'}.`;
  if (!campo || !registro || !hayValor) return null;
  if (error) return error;
  return igual ? `${registro.nombre}: ${campo.nombre} ya es ${d.despues}. No hay nada que cambiar.` : null;
}

/** Cualquier dato que ya existe: de un producto, de una persona, de la tienda o de esta computadora. */
export const FLUJO_EDITAR: FlujoGuiado<DatosEdicion, EdicionDerivada> = {
  id: 'editar',
  titulo: 'Cambiar un dato',
  rapido: true,
  exito: 'Cambio guardado',
  pasos: PASOS_EDITAR,
  inicial: inicialEdicion,
  derivar: derivarEdicion,
  resumen,
  objecion,
  ejecutar: (tienda, _, d, { avisar }) => guardarEdicion(tienda, d, avisar),
  hecho: (_, { campo, registro, despues }) => (campo && registro ? `${registro.nombre} · ${despues}` : ''),
  propuesta: (_, d) => proponerEdicion(d),
};
