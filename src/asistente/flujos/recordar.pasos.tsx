/*
 * Asks which customer to remind only while the derived customer is null, so a request that arrives
 * with an id found in the store needs no questions.
 */
import type { PasoFlujo } from '../../ui/compartido/guiado/tipos.ts';
import { ElegirDeudor } from './ElegirDeudor.tsx';
import type { DatosRecordar, RecordarDerivado } from './recordar.ts';

export const PASOS_RECORDAR: readonly PasoFlujo<DatosRecordar, RecordarDerivado>[] = [
  {
    id: 'cliente',
    titulo: '¿A quién le recuerdas?',
    ayuda: 'Se abre WhatsApp con el mensaje escrito. Tú lo revisas y lo mandas.',
    aplica: (_, { cliente }) => !cliente,
    completo: (_, { cliente }) => cliente !== null,
    Campo: ElegirDeudor,
  },
];
