/*
 * Asks the one question needed to open the register: how much cash starts in the drawer. The field
 * stores raw text, and the amount derived from it drives both completion and the confirmation row.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoPesos } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo } from '../../ui/compartido/guiado/tipos.ts';
import type { AperturaDerivada, DatosApertura } from './abrirCaja.ts';

export const PASOS_ABRIR_CAJA: readonly PasoFlujo<DatosApertura, AperturaDerivada>[] = [
  {
    id: 'fondo',
    titulo: '¿Con cuánto abres?',
    ayuda: 'El dinero que dejas en el cajón para dar cambio. Contra esto cuadra el corte.',
    aplica: () => true,
    // Tests the derived amount rather than the typed text, so an entry that rounds to 0 leaves the
    // step pending.
    completo: (_, { fondo }) => fondo > 0,
    Campo: ({ datos, set, d: { fondo } }) => (
      <>
        <CampoPesos foco clave="fondo" etiqueta="Fondo inicial" datos={datos} set={set} />
        {fondo > 0 && (
          <BloqueDatos>
            <RenglonDato etiqueta="Arrancas con" valor={formatearPesos(fondo)} tono="ok" />
          </BloqueDatos>
        )}
      </>
    ),
  },
];
