/*
 * Asks for a corrected count and a reason, then hands both to onOk. The typed amount is parsed on
 * each render, and that one result sets the button label, enables saving and is the value sent.
 * The window closes after saving only when onOk returns something truthy.
 */
import { pesosPositivos } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import type { PropiedadesDeCorteAbierto } from './ResultadoDeCorte.tsx';
import { diaDeApertura } from './textosDelCorte.ts';
import './Caja.css';

/**
 * A null or false from onOk means the correction was not saved.
 */
export interface PropiedadesDeCorregir extends PropiedadesDeCorteAbierto {
  /** Si no se pudo, lo escrito se queda. */
  onOk: (monto: Pesos, motivo: string) => boolean | null;
}

/** Lo contado estaba mal: se escribe otra vez, sin borrar lo primero. */
export function DialogoCorregirArqueo({ corte, onClose, onOk }: PropiedadesDeCorregir) {
  // Both fields are kept as typed text, and poner is called with just the field that changed.
  const [{ monto, motivo }, poner, { hayCaptura }] = useCaptura(corte?.id, { monto: '', motivo: '' });
  // null means the text is not yet an amount that can be saved.
  const pesos = pesosPositivos(monto);
  const guardar = () => {
    // The null check comes first, so onOk never receives null. The motivo is passed as written,
    // even when empty.
    if (pesos !== null && onOk(pesos, motivo)) onClose();
  };
  return (
    <VentanaDeCaptura
      open={!!corte}
      onClose={onClose}
      title="Corregir lo contado"
      sub={corte && `Corte del ${diaDeApertura(corte)} · se contaron ${formatearPesos(corte.contado)}`}
      verbo={`Guardar ${formatearPesos(pesos)}`}
      alGuardar={guardar}
      sePierde={hayCaptura && 'Lo que escribiste de esta corrección se pierde.'}
      disabled={pesos === null}
    >
      <Campo label="Cantidad correcta">
        <CampoDinero className="input-lg" value={monto} onChange={(e) => poner({ monto: e.target.value })} />
      </Campo>
      <Campo label="Por qué cambió" hint="Queda escrito quién lo corrigió y cuándo.">
        <input
          className="input"
          placeholder="Aparecieron $100 debajo del cajón"
          value={motivo}
          onChange={(e) => poner({ motivo: e.target.value })}
        />
      </Campo>
      <p className="caja-pie">
        No se borra el primer conteo: quedan los dos montos con su hora, para poder revisarlo después.
      </p>
    </VentanaDeCaptura>
  );
}
