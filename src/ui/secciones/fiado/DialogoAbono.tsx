import { useRef, useState } from 'react';
import { telefonoValido } from '../../../base/contacto.ts';
import { claveDia } from '../../../base/fechas.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { ClienteConAtraso, MetodoAbono } from '../../../base/tipos/clientes.ts';
import { abonoTecleado } from '../../../reglas/clientes/abonoTecleado.ts';
import { nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { Campo } from '../../piezas/controles/Campo.tsx';
import { Ficha } from '../../piezas/controles/Ficha.tsx';
import { Opciones } from '../../piezas/controles/Opciones.tsx';
import { CampoDinero } from '../../piezas/dinero/CampoDinero.tsx';
import { useCamposDeDinero } from '../../piezas/dinero/useCamposDeDinero.ts';
import { Resumen } from '../../piezas/ventanas/Columnas.tsx';
import { Modal } from '../../piezas/ventanas/Modal.tsx';
import { AbonoRegistrado, BotonListo } from './AbonoRegistrado.tsx';
import { AvisoDeCajaCerrada } from './AvisoDeCajaCerrada.tsx';
import { MetodosDeAbono } from './MetodosDeAbono.tsx';
import { useCliente } from './useCliente.ts';
import { useMandarAvisoFiado } from './useMandarAvisoFiado.ts';

const MONTOS_RAPIDOS = [50, 100, 200];
/** La ventana de la caja primero termina de irse con su foco. */
const ANTES_DEL_FOCO_MS = 60;

interface Propiedades {
  clienteId: string | null;
  onClose: () => void;
  /** Contesta si la tienda lo aceptó; si no, ya dijo por qué. */
  onOk: (clienteId: string, monto: string, como: { metodo: MetodoAbono }) => boolean | null;
}

/** El cliente viene a pagar. */
export function DialogoAbono({ clienteId, ...resto }: Propiedades) {
  const mostrado = useCliente(clienteId);
  return (
    mostrado && (
      <Ventana key={mostrado.vez} abierta={clienteId !== null} cliente={mostrado.cliente} {...resto} />
    )
  );
}

interface PropiedadesDeVentana extends Omit<Propiedades, 'clienteId'> {
  abierta: boolean;
  cliente: ClienteConAtraso;
}

function Ventana({ abierta, cliente, onClose, onOk }: PropiedadesDeVentana) {
  const cajaAbierta = useStore((t) => t.caja.abierta);
  const editarCliente = useStore((t) => t.editarCliente);
  const { imprimir } = useMandarAvisoFiado();
  const [monto, setMonto] = useState('');
  const [metodo, setMetodo] = useState<MetodoAbono>('efectivo');
  const [pagaEl, setPagaEl] = useState<string | null>(null);
  const [hecho, setHecho] = useState(false);
  const campo = useRef<HTMLInputElement>(null);

  const { deuda } = cliente;
  const { aplicado, queda, sobra } = abonoTecleado(cliente, monto);
  const diaPasado = !!pagaEl && pagaEl < claveDia(new Date());
  const listo = aplicado > 0 && (metodo !== 'efectivo' || cajaAbierta);

  const registrar = () => {
    if (!listo || !onOk(cliente.id, monto, { metodo })) return;
    if (pagaEl !== null && !diaPasado && queda > 0) editarCliente(cliente.id, { pagaEl });
    if (imprimir || telefonoValido(cliente.telefono)) setHecho(true);
    else onClose();
  };
  const campos = useCamposDeDinero(registrar);
  const escribir = (cuanto: number) => {
    setMonto(String(cuanto));
    campo.current?.focus();
  };

  const ventana = { open: abierta, onClose };
  if (hecho) {
    return (
      <Modal
        {...ventana}
        title="Abono registrado"
        sub={nombreCliente(cliente)}
        footer={<BotonListo onClick={onClose} />}
      >
        <AbonoRegistrado cliente={cliente} />
      </Modal>
    );
  }
  return (
    <Modal
      {...ventana}
      title={`Abonar a ${nombreCliente(cliente)}`}
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <Boton tipo="principal" tecla="Enter" disabled={!listo} onClick={registrar}>
            Registrar abono · {formatearPesos(aplicado)}
          </Boton>
        </>
      }
    >
      <MetodosDeAbono elegido={metodo} alElegir={setMetodo} />
      {metodo === 'efectivo' ? (
        <AvisoDeCajaCerrada alAbrir={() => setTimeout(() => campo.current?.focus(), ANTES_DEL_FOCO_MS)}>
          El efectivo entra al cajón: ábrela para poder recibirlo.
        </AvisoDeCajaCerrada>
      ) : (
        <p className="fiado-nota">No entra al cajón: no sale en el corte.</p>
      )}
      <div className="abono-resumen" aria-live="polite">
        <Resumen
          renglones={[
            { nombre: 'Debe ahora', valor: formatearPesos(deuda) },
            { nombre: 'Quedará debiendo', valor: formatearPesos(queda), tono: queda > 0 ? 'warn' : 'pos' },
          ]}
        />
      </div>
      <Opciones
        nombre="Montos rápidos"
        opciones={[
          ...MONTOS_RAPIDOS.filter((m) => m < deuda).map((m) => ({ id: String(m), label: `$${m}` })),
          { id: String(deuda), label: 'Todo' },
        ]}
        elegida={monto && String(Number(monto))}
        alElegir={(cuanto) => escribir(Number(cuanto))}
      />
      <div ref={campos}>
        <Campo label="Monto recibido">
          <CampoDinero
            ref={campo}
            className="input-lg"
            value={monto}
            onChange={({ target }) => setMonto(target.value)}
          />
        </Campo>
      </div>
      {aplicado > 0 && queda > 0 && (
        <Campo label="Paga lo demás el" hint="Opcional" error={diaPasado && 'Ese día ya pasó.'}>
          <input
            className="input"
            type="date"
            min={claveDia(new Date())}
            value={pagaEl ?? diaPrometido(cliente)}
            onChange={({ target }) => setPagaEl(target.value)}
          />
        </Campo>
      )}
      {sobra && (
        <p>
          <Ficha tono="warn">Solo debe {formatearPesos(deuda)}; se registrará esa cantidad.</Ficha>
        </p>
      )}
      {!sobra && aplicado > 0 && queda === 0 && (
        <p>
          <Ficha tono="ok">Cuenta saldada</Ficha>
        </p>
      )}
    </Modal>
  );
}

/** El día en que ya había quedado, si todavía no pasa. */
const diaPrometido = ({ pagaEl }: ClienteConAtraso): string =>
  pagaEl && pagaEl >= claveDia(new Date()) ? pagaEl : '';
