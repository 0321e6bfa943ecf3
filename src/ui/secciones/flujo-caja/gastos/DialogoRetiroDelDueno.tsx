/*
 * Dialog for recording money the owner takes from the drawer. The typed draft is read against the
 * expected cash on every render, and that reading feeds the warning, the preview and the reason it
 * cannot be saved yet. Because the store is live, a cut or sale made while the window is open
 * changes the result without losing what was typed. Saving goes through the store's salidaDeCaja,
 * and the window closes only if that accepts the withdrawal.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Pesos } from '../../../../base/tipos/comunes.ts';
import { datosDelRetiro, leerRetiro, RETIRO_VACIO } from '../../../../reglas/caja/borradorDeRetiro.ts';
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { AvisoDeCajaCerrada } from '../../../compartido/caja/AvisoDeCajaCerrada.tsx';
import { usePesosDelTurno } from '../../../compartido/caja/usePesosDelTurno.ts';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';
import { BotonParaIrse } from '../../../componentes/ventanas/BotonParaIrse.tsx';
import { Columna, Columnas, Resumen } from '../../../componentes/ventanas/Columnas.tsx';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';

interface Propiedades {
  open: boolean;
  onClose: () => void;
  /** A meter dinero al cajón, cuando no alcanza. */
  onEntrada: () => void;
}

export function DialogoRetiroDelDueno({ open, onClose, onEntrada }: Propiedades) {
  // Amounts that reveal the drawer's contents use this formatter, so they stay hidden from someone
  // who counts blind. What the user typed uses formatearPesos, as it gives nothing away.
  const enPesos = usePesosDelTurno();
  const { abierta, enCaja, sumado, salidaDeCaja } = useStore((t) => ({
    sumado: t.turnoSumado,
    abierta: t.caja.abierta,
    enCaja: t.resumenCaja.esperado,
    salidaDeCaja: t.salidaDeCaja,
  }));
  // The draft is tied to open and starts from RETIRO_VACIO; hayCaptura decides whether leaving
  // asks for confirmation.
  const [borrador, poner, { hayCaptura }] = useCaptura(open, RETIRO_VACIO, { tarea: 'retiro' });

  // With 500 in the drawer, typing 100 leaves 400. Typing 600 makes alcanza false, which brings up
  // the warning and turns the remainder's tone to "neg".
  const { monto, alcanza, falta, queda } = leerRetiro(borrador, enCaja);
  const retirar = () => {
    // A falsy result leaves the window open with the draft intact, so the user can correct it and
    // try again.
    if (salidaDeCaja(datosDelRetiro(borrador))) onClose();
  };
  // Until the shift is summed, the waiting text replaces the usual falta, and both the warning and
  // the negative tone are held back, since comparing with a partial total could claim a shortage
  // that does not exist. The shortage warning also requires an open register: when it is closed,
  // the notice to open it applies instead, and adding money would not help.
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title={TAREAS.retiro.nombre}
      sub="Dinero que se lleva el dueño del cajón."
      verbo={`Registrar retiro de ${formatearPesos(monto)}`}
      alGuardar={retirar}
      sePierde={hayCaptura && 'Lo que escribiste de este retiro se pierde.'}
      falta={sumado ? falta : 'Sumando lo que hay en el cajón…'}
    >
      <Columnas>
        <Columna>
          <Campo label="¿Cuánto te llevas?">
            <CampoDinero
              className="input-lg"
              aria-label="Cuánto"
              value={borrador.monto}
              onChange={(e) => poner({ monto: e.target.value })}
            />
          </Campo>
          <AvisoDeCajaCerrada>El dinero sale del cajón: ábrela para poder llevártelo.</AvisoDeCajaCerrada>
          {abierta && sumado && !alcanza && (
            <AvisoFondosInsuficientes monto={monto} enCaja={enPesos(enCaja)} onEntrada={onEntrada} />
          )}
          <Campo label="Nota" hint="opcional, para acordarse de para qué fue">
            <input
              className="input"
              aria-label="Nota"
              placeholder="Para la colegiatura"
              value={borrador.nota}
              onChange={(e) => poner({ nota: e.target.value })}
            />
          </Campo>
        </Columna>
        <Columna titulo="Así queda">
          <Resumen
            renglones={[
              { nombre: 'Hay en el cajón', valor: enPesos(enCaja) },
              { nombre: 'Te llevas', valor: monto > 0 ? formatearPesos(monto) : '—' },
            ]}
            total={{
              nombre: 'Queda en el cajón',
              valor: monto > 0 ? enPesos(queda) : '—',
              tono: alcanza || !sumado ? undefined : 'neg',
            }}
          />
          <p className="gi-nota">
            Baja lo que debería haber en el cajón, para que no salga como faltante, pero{' '}
            <strong>no es un gasto del negocio</strong>: es ganancia que ya se generó y te estás repartiendo.
            Contarla como gasto la restaría dos veces.
          </p>
        </Columna>
      </Columnas>
    </VentanaDeCaptura>
  );
}

interface PropiedadesDeAviso {
  monto: Pesos;
  /**
   * Already formatted by the caller, so this notice cannot expose an amount that is meant to stay
   * hidden.
   */
  enCaja: string;
  onEntrada?: () => void;
}

/**
 * Without onEntrada only the warning is shown. The exit uses BotonParaIrse and not a plain button,
 * so that a half-typed withdrawal is not dropped without asking.
 */
const AvisoFondosInsuficientes = ({ monto, enCaja, onEntrada }: PropiedadesDeAviso) => (
  <>
    <NotaDeEfecto tono="warn">
      <strong>Fondos insuficientes en caja.</strong> Quieres sacar {formatearPesos(monto)} y en el cajón hay{' '}
      {enCaja}. Registra primero una entrada de dinero.
    </NotaDeEfecto>
    {onEntrada && (
      <BotonParaIrse tipo="renglon" alIrse={onEntrada}>
        Registrar entrada de dinero
      </BotonParaIrse>
    )}
  </>
);
