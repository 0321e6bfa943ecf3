import { useState } from 'react';
import { aCentavos, aPesos, cifraPositiva } from '../../../../base/dinero.ts';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Pesos } from '../../../../base/tipos/comunes.ts';
import { fondosSuficientes } from '../../../../reglas/caja/movimientos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useAlAbrir } from '../../../piezas/comunes/useAlAbrir.ts';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import { Campo } from '../../../piezas/controles/Campo.tsx';
import { NotaDeEfecto } from '../../../piezas/controles/Ficha.tsx';
import { CampoDinero } from '../../../piezas/dinero/CampoDinero.tsx';
import { useCamposDeDinero } from '../../../piezas/dinero/useCamposDeDinero.ts';
import { useDescartarLecturas } from '../../../piezas/lector/useLectorDeCodigos.ts';
import { Columna, Columnas, Resumen } from '../../../piezas/ventanas/Columnas.tsx';
import { Modal } from '../../../piezas/ventanas/Modal.tsx';

interface Propiedades {
  open: boolean;
  onClose: () => void;
  /** A meter dinero al cajón, cuando no alcanza. */
  onEntrada: () => void;
}

const VACIO = { monto: '', nota: '' };

export function DialogoRetiroDelDueno({ open, onClose, onEntrada }: Propiedades) {
  const { enCaja, salidaDeCaja } = useStore((t) => ({
    enCaja: t.resumenCaja.esperado,
    salidaDeCaja: t.salidaDeCaja,
  }));
  const [{ monto: escrito, nota }, setEscrito] = useState(VACIO);
  useAlAbrir(open, () => setEscrito(VACIO));
  const campos = useCamposDeDinero();
  useDescartarLecturas(open);

  const monto = cifraPositiva(escrito) ?? 0;
  const alcanza = monto <= 0 || fondosSuficientes(monto, enCaja);
  const queda = aPesos(aCentavos(enCaja) - aCentavos(monto));
  const retirar = () => {
    const para = nota.trim();
    const motivo = para ? `Retiro del dueño · ${para}` : 'Retiro del dueño';
    salidaDeCaja({ monto, motivo, clase: 'retiro_dueno' });
    onClose();
  };
  return (
    <Modal
      open={open}
      onClose={onClose}
      wide
      title="Retiro del dueño"
      sub="Dinero que se lleva el dueño del cajón."
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <span className="gi-falta" role="status">
            {monto <= 0 ? 'Escribe cuánto' : !alcanza && 'En el cajón no hay tanto'}
          </span>
          <Boton tipo="principal" disabled={monto <= 0 || !alcanza} onClick={retirar}>
            Registrar retiro de {formatearPesos(monto)}
          </Boton>
        </>
      }
    >
      <div ref={campos}>
        <Columnas>
          <Columna>
            <Campo label="¿Cuánto te llevas?">
              <CampoDinero
                className="input-lg"
                aria-label="Cuánto"
                value={escrito}
                onChange={(e) => setEscrito({ monto: e.target.value, nota })}
              />
            </Campo>
            {!alcanza && <AvisoFondosInsuficientes monto={monto} enCaja={enCaja} onEntrada={onEntrada} />}
            <Campo label="Nota" hint="opcional, para acordarse de para qué fue">
              <input
                className="input"
                aria-label="Nota"
                placeholder="Para la colegiatura"
                value={nota}
                onChange={(e) => setEscrito({ monto: escrito, nota: e.target.value })}
              />
            </Campo>
          </Columna>
          <Columna titulo="Así queda">
            <Resumen
              renglones={[
                { nombre: 'Hay en el cajón', valor: formatearPesos(enCaja) },
                { nombre: 'Te llevas', valor: monto > 0 ? formatearPesos(monto) : '—' },
                {
                  nombre: 'Queda en el cajón',
                  valor: monto > 0 ? formatearPesos(queda) : '—',
                  tono: alcanza ? undefined : 'neg',
                },
              ]}
            />
            <p className="gi-nota">
              Baja lo que debería haber en el cajón, para que no salga como faltante, pero{' '}
              <strong>no es un gasto del negocio</strong>: es ganancia que ya se generó y te estás
              repartiendo. Contarla como gasto la restaría dos veces.
            </p>
          </Columna>
        </Columnas>
      </div>
    </Modal>
  );
}

interface PropiedadesDeAviso {
  monto: Pesos;
  enCaja: Pesos;
  onEntrada?: () => void;
}

export const AvisoFondosInsuficientes = ({ monto, enCaja, onEntrada }: PropiedadesDeAviso) => (
  <>
    <NotaDeEfecto tono="warn">
      <strong>Fondos insuficientes en caja.</strong> Quieres sacar {formatearPesos(monto)} y en el cajón hay{' '}
      {formatearPesos(enCaja)}. Registra primero una entrada de dinero.
    </NotaDeEfecto>
    {onEntrada && (
      <Boton tipo="renglon" onClick={onEntrada}>
        Registrar entrada de dinero
      </Boton>
    )}
  </>
);
