import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { useState } from 'react';
import { CURVA_SUAVE } from '../../componentes/movimiento/presets.datos.ts';
import { Portada } from '../Portada.tsx';
import { BorronDeInicio } from './BorronDeInicio.tsx';
import type { PasoDeInicio } from './decidirPaso.ts';
import { type DatosDeInicio, PasoConfiguracionRapida } from './PasoConfiguracionRapida.tsx';
import { PasoLlaveDeTienda, type PropiedadesDePasoLlave } from './PasoLlaveDeTienda.tsx';
import './PrimerArranque.css';

const CAMBIO = { duration: 0.24, ease: CURVA_SUAVE };

// Al entrar con la llave la tienda se monta de nuevo: el borrón enlaza los dos pasos.
let pasoAnterior: PasoDeInicio | null = null;

export interface PropiedadesDePrimerArranque extends PropiedadesDePasoLlave {
  desde?: PasoDeInicio;
  /** Falla con un mensaje para quien llenó los datos. */
  alGuardarConfig: (datos: DatosDeInicio) => Promise<void>;
}

/** Lo que falta para usar la tienda en esta computadora. */
export function PrimerArranque({ desde = 1, alUsarLlave, alGuardarConfig }: PropiedadesDePrimerArranque) {
  const [paso, setPaso] = useState(pasoAnterior ?? desde);
  const [guardando, setGuardando] = useState(false);
  const [error, setError] = useState('');
  const cambiar = () => {
    pasoAnterior = desde;
    setPaso(desde);
  };
  pasoAnterior ??= desde;

  const guardar = async (datos: DatosDeInicio) => {
    setError('');
    setGuardando(true);
    try {
      await alGuardarConfig(datos);
    } catch (fallo) {
      setError((fallo as Error).message || 'No pudimos guardar tus datos. Inténtalo otra vez.');
    }
    setGuardando(false);
  };

  return (
    <Portada deGolpe className="inicio-capa" nombre="Bienvenida a Tarvi">
      <AnimatePresence mode="wait" initial={false}>
        <m.div
          key={paso}
          initial={{ opacity: 0 }}
          animate={{ opacity: 1 }}
          // Se va debajo del borrón: no hay quien lo vea.
          exit={{ opacity: 0, transition: { duration: 0 } }}
          transition={CAMBIO}
        >
          {paso === 1 ? (
            <PasoLlaveDeTienda alUsarLlave={alUsarLlave} />
          ) : (
            <PasoConfiguracionRapida alGuardar={guardar} guardando={guardando} error={error} />
          )}
        </m.div>
      </AnimatePresence>
      <BorronDeInicio activo={paso !== desde} alTapar={cambiar} />
    </Portada>
  );
}
