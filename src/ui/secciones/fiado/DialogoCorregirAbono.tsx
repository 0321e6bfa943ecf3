import { useState } from 'react';
import { formatearPesos } from '../../../base/formatos.ts';
import type { AbonoCliente, Cliente } from '../../../base/tipos/clientes.ts';
import { correccionTecleada } from '../../../reglas/clientes/abonoTecleado.ts';
import { type EfectoCorreccion, efectoCorreccionAbono } from '../../../reglas/clientes/correcciones.ts';
import { nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { abonoVigente, esAbono, rotuloMovimientoCliente } from '../../../reglas/clientes/movimientos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../piezas/comunes/useMientrasSeVa.ts';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { Campo } from '../../piezas/controles/Campo.tsx';
import { Ficha, NotaDeEfecto } from '../../piezas/controles/Ficha.tsx';
import { CampoDinero } from '../../piezas/dinero/CampoDinero.tsx';
import { useCamposDeDinero } from '../../piezas/dinero/useCamposDeDinero.ts';
import { Resumen } from '../../piezas/ventanas/Columnas.tsx';
import { Modal } from '../../piezas/ventanas/Modal.tsx';
import { MetodosDeAbono } from './MetodosDeAbono.tsx';
import { useCliente } from './useCliente.ts';

interface Propiedades {
  clienteId: string | null;
  abonoId: string | null;
  onClose: () => void;
}

/** Se tecleó mal un abono: se escribe encima lo que de verdad fue, y los dos se quedan. */
export function DialogoCorregirAbono({ clienteId, abonoId, onClose }: Propiedades) {
  const mostrado = useCliente(clienteId);
  const mostradoAbono = useMientrasSeVa(abonoId, abonoId);
  const abono = mostrado?.cliente.movimientos.find(({ id }) => id === mostradoAbono?.valor);
  if (!mostrado || !mostradoAbono || !abono || !esAbono(abono)) return null;
  return (
    <Ventana
      key={mostradoAbono.vez}
      abierta={abonoId !== null}
      cliente={mostrado.cliente}
      abono={abono}
      onClose={onClose}
    />
  );
}

interface PropiedadesDeVentana {
  abierta: boolean;
  cliente: Cliente;
  abono: AbonoCliente;
  onClose: () => void;
}

function Ventana({ abierta, cliente, abono, onClose }: PropiedadesDeVentana) {
  const { caja, corregirAbono } = useStore((t) => ({ caja: t.caja, corregirAbono: t.corregirAbono }));
  // Con lo que valía al abrir: si otra computadora lo corrige, se nota en el resumen.
  const [inicial] = useState(() => abonoVigente(abono, cliente.movimientos));
  const [monto, setMonto] = useState(String(inicial.monto));
  const [metodo, setMetodo] = useState(inicial.metodo);
  const [motivo, setMotivo] = useState('');
  const { vigente, despues, queda, cambia, problema } = correccionTecleada(cliente, abono, {
    monto,
    metodo,
    motivo,
  });
  const efecto =
    despues === null
      ? null
      : efectoCorreccionAbono({
          abono,
          antes: vigente.monto,
          despues,
          metodoAntes: vigente.metodo,
          metodo,
          cajaAbierta: caja.abierta,
          cajaDesde: caja.desde,
        });

  const guardar = () => {
    if (!problema && corregirAbono(cliente.id, abono.id, { monto, metodo, motivo })) onClose();
  };
  const campos = useCamposDeDinero(guardar);

  return (
    <Modal
      open={abierta}
      onClose={onClose}
      title="Corregir abono"
      sub={`${nombreCliente(cliente)} · ${rotuloMovimientoCliente(abono).dia}`}
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <Boton tipo="principal" disabled={problema !== null} onClick={guardar}>
            Guardar corrección
          </Boton>
        </>
      }
    >
      <MetodosDeAbono apuntado={vigente.metodo} elegido={metodo} alElegir={setMetodo} />
      <div className="abono-resumen" aria-live="polite">
        <Resumen
          renglones={[
            { nombre: 'Se apuntó', valor: formatearPesos(vigente.monto) },
            { nombre: 'Quedará debiendo', valor: formatearPesos(queda), tono: queda > 0 ? 'warn' : 'pos' },
          ]}
        />
      </div>
      <div className="fiado-campos" ref={campos}>
        <Campo label="Lo que de verdad abonó" hint="Si no abonó nada, escribe 0">
          <CampoDinero className="input-lg" value={monto} onChange={({ target }) => setMonto(target.value)} />
        </Campo>
        <Campo label="Por qué se corrige">
          <input
            className="input"
            maxLength={200}
            placeholder="Se tecleó 500 y eran 50"
            value={motivo}
            onChange={({ target }) => setMotivo(target.value)}
          />
        </Campo>
      </div>
      {problema && cambia && (
        <p>
          <Ficha tono="warn">{problema}</Ficha>
        </p>
      )}
      {efecto && <EfectoEnElCajon efecto={efecto} />}
      <p className="fiado-nota">
        El abono original no se borra. La corrección queda en Reportes con el motivo y tu nombre.
      </p>
    </Modal>
  );
}

function EfectoEnElCajon({ efecto: { delta, enTurno, corteCerrado } }: { efecto: EfectoCorreccion }) {
  if (corteCerrado) {
    return (
      <NotaDeEfecto tono="warn">
        Ese abono es de un corte ya cerrado: ese corte no se reescribe y el cajón de hoy no cambia.
      </NotaDeEfecto>
    );
  }
  if (!enTurno) return null;
  return (
    <NotaDeEfecto>
      Lo esperado en el cajón {delta > 0 ? 'sube' : 'baja'} {formatearPesos(Math.abs(delta))}. El cajón no se
      abre: nada se está moviendo.
    </NotaDeEfecto>
  );
}
