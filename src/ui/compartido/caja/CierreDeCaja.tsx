import { formatearPesos } from '../../../base/formatos.ts';
import type { Corte } from '../../../base/tipos/caja.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import {
  avisoAlContar,
  DEJAS_DE_MAS,
  escribioCero,
  type OpcionDeCierre,
  repartoDelCierre,
  totalContado,
} from '../../../reglas/caja/cierre.ts';
import { totalArqueo } from '../../../reglas/configuracion/denominaciones.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { Segmentos } from '../../componentes/controles/Segmentos.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { Columna, Columnas } from '../../componentes/ventanas/Columnas.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { AvisoCerrarSesion } from './AvisoCerrarSesion.tsx';
import { OpcionesDeCierre } from './OpcionesDeCierre.tsx';
import { type Arqueo, RejillaDenominaciones, TotalContado } from './RejillaDenominaciones.tsx';
import { useCajonAutomatico } from './useCajonParaContar.ts';
import { useEsperadoAlEmpezar } from './useEsperadoAlEmpezar.ts';
import './Caja.css';
import './CierreDeCaja.css';

export interface PropiedadesDeCierre {
  open: boolean;
  onClose: () => void;
  /** null mientras llegan las ventas del turno. */
  esperado: Pesos | null;
  /** Con el que se abrió el turno. */
  fondo: Pesos;
  denominaciones: readonly Pesos[];
  /** Quien la muestra hace el corte y enseña cómo salió. Si no se pudo, lo contado se queda escrito. */
  onOk: (total: Pesos, detalle: { queda: Pesos; desglose: Arqueo | null }) => Corte | null;
}

interface LoEscrito {
  /** Las que la tienda contaba al empezar: quitar una a medio arqueo cambiaría el total sin que nadie lo viera. */
  denominaciones: readonly Pesos[];
  modo: 'exacto' | 'rapido';
  conteo: Arqueo;
  rapido: string | null;
  opcion: OpcionDeCierre;
  personalizado: string;
}

const VACIO: Omit<LoEscrito, 'denominaciones'> = {
  modo: 'exacto',
  conteo: {},
  rapido: null,
  opcion: 'fondo',
  personalizado: '',
};

const MODOS = [
  { id: 'exacto', label: 'Arqueo exacto' },
  { id: 'rapido', label: 'Corte rápido' },
] as const;

/** Termina un turno: se cuenta el cajón y se dice cuánto se queda adentro. */
export function CierreDeCaja({ open, onClose, esperado, fondo, onOk, ...tienda }: PropiedadesDeCierre) {
  // Se olvida al cerrarse de cualquier manera, también cuando otra computadora hace el corte.
  const [escrito, poner, { hayCaptura, proponer }] = useCaptura<LoEscrito>(open, () => ({
    ...VACIO,
    ...tienda,
  }));
  const { denominaciones, modo, conteo, opcion, personalizado } = escrito;
  useCajonAutomatico(open);
  const aviso = avisoAlContar(useEsperadoAlEmpezar(open, esperado), esperado);

  const porPieza = totalArqueo(conteo, denominaciones);
  // Mientras no se escriba otra cosa, de una vez es lo que suman las piezas.
  const rapido = escrito.rapido ?? (porPieza > 0 ? String(porPieza) : '');
  const total = modo === 'exacto' ? porPieza : totalContado(rapido);
  const vacio = escribioCero(modo === 'exacto' ? Object.values(conteo) : [rapido]);
  const reparto = repartoDelCierre(total, { opcion, fondo, escrito: personalizado, vacio });
  // El fondo viene elegido de fábrica: si no se puede dejar, todavía no se elige nada.
  const sinElegir = opcion === 'fondo' && !reparto.alcanzaElFondo;
  const cerrar = () => {
    const detalle = { queda: reparto.queda, desglose: modo === 'exacto' ? { ...conteo } : null };
    if (onOk(total, detalle)) onClose();
  };

  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      amplio
      title="Cierre de caja"
      sub="Cuenta el cajón y decide cuánto se queda para mañana."
      verbo={`Cerrar la caja con ${formatearPesos(total)}`}
      alGuardar={cerrar}
      disabled={!reparto.listo}
      veredicto={aviso ? { texto: aviso, tono: 'neg' } : undefined}
      sePierde={hayCaptura && 'Lo que contaste se pierde.'}
    >
      <AvisoCerrarSesion />
      <Columnas ancha="primera">
        <Columna paso={1} hecho={total > 0} titulo="¿Cuánto dinero hay en el cajón?">
          <Segmentos
            claseDeOpcion="cierre-modo"
            nombre="Cómo se cuenta"
            ancho
            opciones={MODOS}
            elegida={modo}
            alElegir={(otro) => proponer({ modo: otro })}
          />
          {modo === 'exacto' ? (
            <RejillaDenominaciones
              conteo={conteo}
              setConteo={(nuevo) => poner({ conteo: nuevo })}
              denominaciones={denominaciones}
            />
          ) : (
            <Campo
              label="Efectivo contado en el cajón"
              hint="Todo lo que hay adentro, incluido el fondo inicial."
            >
              <CampoDinero
                // Se acaba de elegir contar de una vez.
                autoFocus
                className="input-lg"
                value={rapido}
                onChange={(e) => poner({ rapido: e.target.value })}
              />
            </Campo>
          )}
        </Columna>
        <Columna paso={2} hecho={reparto.listo} titulo="¿Cuánto se queda en el cajón para mañana?">
          <TotalContado total={total} />
          <OpcionesDeCierre
            total={total}
            fondo={fondo}
            opcion={opcion}
            setOpcion={(nueva) => poner({ opcion: nueva })}
            personalizado={personalizado}
            setPersonalizado={(texto) => poner({ personalizado: texto })}
          />
          {sinElegir && total > 0 && (
            <NotaDeEfecto tono="warn">Elige cuánto se queda en el cajón.</NotaDeEfecto>
          )}
          {!sinElegir && reparto.dejaDeMas && <NotaDeEfecto tono="warn">{DEJAS_DE_MAS}</NotaDeEfecto>}
          {!sinElegir && !reparto.dejaDeMas && total > 0 && (
            <p>
              Se retiran <strong>{formatearPesos(reparto.retirado)}</strong> del cajón y quedan{' '}
              <strong>{formatearPesos(reparto.queda)}</strong> para abrir mañana.
            </p>
          )}
        </Columna>
      </Columnas>
      <p className="caja-pie">
        Cuenta primero y captura lo que salió. La comparación contra{' '}
        {esperado === null ? 'lo' : `los ${formatearPesos(esperado)}`} que el sistema espera aparece al
        cerrar.
      </p>
    </VentanaDeCaptura>
  );
}
