/*
 * Asks for the name of the new category, and only when the request did not already bring a usable
 * one.
 */
import { CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo } from '../../ui/compartido/guiado/tipos.ts';
import type { CategoriaDerivada, DatosCategoria } from './categoria.ts';

export const PASOS_CATEGORIA: readonly PasoFlujo<DatosCategoria, CategoriaDerivada>[] = [
  {
    id: 'nombre',
    titulo: '¿Cómo se va a llamar?',
    ayuda: 'Una categoría general, como «Dulces» o «Lácteos».',
    // Looks at the derived name, which is already trimmed, so one made only of spaces still counts
    // as missing.
    aplica: (_, { nombre }) => !nombre,
    // Any name that is not empty completes the step; a repeated one is stopped by the flow's
    // objection.
    completo: (_, { nombre }) => nombre !== '',
    Campo: ({ datos, set }) => (
      <CampoTexto foco clave="nombre" etiqueta="Nombre" placeholder="Dulces" datos={datos} set={set} />
    ),
  },
];
