import { AVISO_DE_IA } from './asistente.datos.ts';
import type { TextoLegal } from './documentos.ts';
import { AVISO_DE_PRIVACIDAD } from './privacidad.datos.ts';
import { TERMINOS_DE_USO } from './terminos.datos.ts';

/** Los que hay que aceptar para usar Tarvi, en el orden en que se muestran. */
export const DOCUMENTOS_LEGALES: readonly TextoLegal[] = [AVISO_DE_PRIVACIDAD, TERMINOS_DE_USO, AVISO_DE_IA];
