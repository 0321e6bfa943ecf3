/*
 * Gathers windows, confirmations, notices and the barcode reader in one section where they can be
 * made to overlap. ComponentesDeVentanas owns what is open and passes it down; the two windows at
 * the end report back through callbacks and keep only their own form state. Saving in the product
 * window opens a question on top of it, and finishing a payment adds to a counter before closing.
 * The reader feeds the page directly: a code that gets in is written on screen, and one that
 * doesn't becomes a notice.
 */
import { useState } from 'react';
import { avisarHecho } from '../componentes/avisos/avisoHecho.ts';
import { CapaDeHecho } from '../componentes/avisos/CapaDeHecho.tsx';
import { ListaDeToasts, type ToastVisible } from '../componentes/avisos/ListaDeToasts.tsx';
import { Boton } from '../componentes/controles/Boton.tsx';
import { Campo, Entrada } from '../componentes/controles/Campo.tsx';
import { Interruptor } from '../componentes/controles/Interruptor.tsx';
import { Opciones } from '../componentes/controles/Opciones.tsx';
import { Selector } from '../componentes/controles/Selector.tsx';
import { CampoDinero } from '../componentes/dinero/CampoDinero.tsx';
import { Cifra } from '../componentes/dinero/Cifra.tsx';
import {
  IconBanco,
  IconBook,
  IconCash,
  IconCheck,
  IconScan,
  IconTarjeta,
} from '../componentes/iconos/iconos.ts';
import { useLectorDeCodigos, useLecturasPerdidas } from '../componentes/lector/useLectorDeCodigos.ts';
import { Confirmar } from '../componentes/ventanas/Confirmar.tsx';
import { Modal } from '../componentes/ventanas/Modal.tsx';
import { AvisoDeAgotado, AvisoLentitud, AvisosAlPie } from '../marco/AvisosAlPie.tsx';

/**
 * Each id has to be different, as it is what tells one notice from another; the numbers need not
 * be in order. The texts cover the three types, ok, bad and nota.
 */
const AVISOS: ToastVisible[] = [
  { id: 1, texto: 'Frijol negro 1 kg agregado', tipo: 'ok' },
  { id: 2, texto: 'Código no reconocido: 7500000998877', tipo: 'bad' },
  { id: 4, texto: 'No encontré «Accesos rápidos» en esta pantalla.', tipo: 'nota' },
  { id: 3, texto: 'Ticket en espera. Sigue con el siguiente cliente.', tipo: 'ok' },
];
const nada = () => {};

export function ComponentesDeVentanas() {
  // One value for both windows, so they can't be open together.
  const [abierta, setAbierta] = useState<'producto' | 'cobro' | null>(null);
  // Separate from abierta on purpose of use: the product window stays open underneath while the
  // question is shown. Confirming and backing out do the same here, they close the question and
  // return to that window with nothing saved.
  const [confirmando, setConfirmando] = useState(false);
  // No timer here empties this list. Notices stay until the Avisos button clears them or a missed
  // reading replaces them.
  const [toasts, setToasts] = useState<ToastVisible[]>([]);
  // One button moves this around a cycle: null, lentitud, agotado and back to null. The notices'
  // own actions do nothing, so the button is the only way to dismiss them.
  const [alPie, setAlPie] = useState<'lentitud' | 'agotado' | null>(null);
  const [leido, setLeido] = useState('');
  // The setter is the handler itself, so each new code overwrites the last one and no history is
  // kept. Until the first reading the page says 'ninguno'.
  useLectorDeCodigos(setLeido);
  // Receives the name of the window that kept the code from getting in and puts it in the message.
  // The new array replaces any notices on screen. The id comes from the clock, so it can't clash
  // with the 1 to 4 of AVISOS, and a later miss in the same window counts as a new notice.
  useLecturasPerdidas((ventana) =>
    setToasts([
      { id: Date.now(), texto: `Ese código no entró: termina primero con «${ventana}».`, tipo: 'bad' },
    ]),
  );

  return (
    <section className="card pz-panel">
      <h3>Ventanas y avisos</h3>
      <div className="pz-fila">
        <Boton onClick={() => setAbierta('producto')}>Ventana con errores</Boton>
        <Boton onClick={() => setAbierta('cobro')}>Cobro</Boton>
        <Boton onClick={() => setToasts(toasts.length ? [] : AVISOS)}>Avisos</Boton>
        <Boton onClick={() => avisarHecho({ titulo: 'Conteo guardado', detalle: 'Faltaban 2 piezas.' })}>
          Hecho
        </Boton>
        <Boton onClick={() => setAlPie(alPie === 'lentitud' ? 'agotado' : alPie ? null : 'lentitud')}>
          Avisos al pie
        </Boton>
      </div>
      <p data-pieza="leido">Último código leído: {leido || 'ninguno'}</p>

      <VentanaDeProducto
        open={abierta === 'producto'}
        onClose={() => setAbierta(null)}
        alGuardar={() => setConfirmando(true)}
      />
      <VentanaDeCobro open={abierta === 'cobro'} onClose={() => setAbierta(null)} />
      <Confirmar
        open={confirmando}
        onClose={() => setConfirmando(false)}
        title="¿Lo vendes perdiendo?"
        verbo="Guardar así"
        alConfirmar={() => setConfirmando(false)}
        peligro
      >
        Te cuesta $31.00 y lo vendes en $28.00.
      </Confirmar>
      <ListaDeToasts toasts={toasts} />
      <CapaDeHecho />
      <AvisosAlPie>
        <AvisoLentitud visible={alPie === 'lentitud'} optimizar={nada} verOpciones={nada} descartar={nada} />
        {alPie === 'agotado' && (
          <AvisoDeAgotado
            productoId="p1"
            nombre="Jabón de barra"
            texto="Te quedan 12 piezas guardadas en el almacén."
            irAlAlmacen={nada}
            entendido={nada}
          />
        )}
      </AvisosAlPie>
    </section>
  );
}

/**
 * Both windows are controlled from outside: they can't open or close themselves, they can only
 * call onClose and wait for open to change.
 */
interface PropiedadesDeVentana {
  open: boolean;
  onClose: () => void;
}

/**
 * The text and price inputs use defaultValue, so what is typed stays in the inputs and nothing
 * here reads it. The errors are fixed as well: 31.00 of cost against 28.00 of price is the $3.00
 * loss shown, and it remains after editing either amount. The save button calls alGuardar without
 * closing the window.
 */
function VentanaDeProducto({ open, onClose, alGuardar }: PropiedadesDeVentana & { alGuardar: () => void }) {
  // This state and the next belong to the component around the Modal, which stays mounted, so both
  // choices are still there when the window is opened again.
  const [categoria, setCategoria] = useState('Abarrotes');
  const [granel, setGranel] = useState(true);
  return (
    <Modal
      open={open}
      onClose={onClose}
      wide
      title="Producto nuevo"
      sub="Escanea su código o escribe cómo se llama."
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <Boton tipo="principal" icono={IconCheck} onClick={alGuardar}>
            Guardar producto
          </Boton>
        </>
      }
    >
      <div className="pz-dos">
        <Campo label="Nombre">
          <input className="input" defaultValue="Frijol bayo 1 kg" />
        </Campo>
        <Campo label="Código de barras" error="Ese código ya lo tiene Frijol negro 1 kg.">
          <Entrada icono={IconScan} defaultValue="7500000123456" />
        </Campo>
        <Campo label="Categoría">
          <Selector
            value={categoria}
            onChange={setCategoria}
            opciones={['Bebidas', 'Abarrotes', 'Lácteos y huevo', 'Limpieza']}
          />
        </Campo>
        <Campo label="Proveedor">
          <Selector value={null} onChange={nada} opciones={['Uno']} placeholder="Sin proveedor asignado" />
        </Campo>
        <Campo label="Te cuesta">
          <CampoDinero defaultValue="31.00" />
        </Campo>
        <Campo label="Lo vendes en" error="Estás perdiendo $3.00.">
          <CampoDinero defaultValue="28.00" />
        </Campo>
        <div className="pz-ajuste">
          <span>
            <strong>Se vende a granel</strong>
            <small>Por kilo, litro o metro</small>
          </span>
          <Interruptor on={granel} onChange={setGranel} etiqueta="Se vende a granel" />
        </div>
      </div>
    </Modal>
  );
}

/**
 * The as const keeps each id as a literal, and the type of forma is taken from them, so adding a
 * way to pay here widens that type by itself. Fiado is disabled but still part of the type.
 */
const FORMAS = [
  { id: 'efectivo', label: 'Efectivo', icono: IconCash, tecla: 'E' },
  { id: 'tarjeta', label: 'Tarjeta', icono: IconTarjeta, tecla: 'T' },
  { id: 'transferencia', label: 'Transferencia', icono: IconBanco, tecla: 'R' },
  { id: 'fiado', label: 'Fiado', icono: IconBook, tecla: 'F', disabled: true },
] as const;

/**
 * The total is fixed, and neither the way to pay nor the banknote buttons alter it. What the
 * window does record is how many times a payment was finished.
 */
function VentanaDeCobro({ open, onClose }: PropiedadesDeVentana) {
  const [forma, setForma] = useState<(typeof FORMAS)[number]['id']>('efectivo');
  // Kept outside the Modal's content, so the count carries on from one opening to the next.
  // Closing without finishing leaves it as it was.
  const [pagos, setPagos] = useState(0);
  return (
    <Modal
      open={open}
      onClose={onClose}
      title="Cobrar"
      className="modal-medio"
      footer={
        <Boton
          tipo="principal"
          tecla="Enter"
          className="pz-cobrar"
          onClick={() => {
            // Counts first and then asks to close; React applies both in the same update. This is
            // the only place that adds to pagos, so the figure tells how many times the button's
            // action ran.
            setPagos(pagos + 1);
            onClose();
          }}
        >
          Finalizar compra
        </Boton>
      }
    >
      <Opciones nombre="Forma de pago" mostrador opciones={FORMAS} elegida={forma} alElegir={setForma} />
      <Cifra nombre="Total" tamano="cobro">
        $287.80
      </Cifra>
      <Opciones
        nombre="Billetes"
        opciones={[
          { id: 'exacto', label: 'Monto exacto', tecla: 'Enter' },
          { id: '500', label: '$500', billete: 500 },
          { id: '1000', label: '$1000', billete: 1000 },
        ]}
        alElegir={nada}
      />
      <p data-pieza="pagos">Cobros hechos: {pagos}</p>
    </Modal>
  );
}
