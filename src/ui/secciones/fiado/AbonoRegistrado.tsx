/*
 * Closes the recording of a payment: shows what was paid, what is still owed and the change to
 * hand back, and offers a receipt on paper or by WhatsApp. The payment is picked from the
 * customer's movements when the component mounts and stays fixed, while the debt is read from the
 * customer on each render. Printing and sending both come from useMandarAvisoFiado.
 */
import { useState } from 'react';
import { telefonoValido } from '../../../base/contacto.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { mensajeDeAbono } from '../../../reglas/clientes/estadoCuenta.ts';
import { nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { esAbono } from '../../../reglas/clientes/movimientos.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconChat, IconImprimir } from '../../componentes/iconos/iconos.ts';
import { Resumen } from '../../componentes/ventanas/Columnas.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { useMandarAvisoFiado } from './useMandarAvisoFiado.ts';

interface Propiedades {
  open: boolean;
  onClose: () => void;
  /**
   * Its movements must already include the payment on the first render, because they are searched
   * just that once.
   */
  cliente: Cliente;
  /** Lo que hay que devolverle en efectivo. */
  cambio: Pesos;
}

/** El abono ya quedó: falta darle su cambio y, si lo quiere, su comprobante. */
export function AbonoRegistrado({ open, onClose, cliente, cambio }: Propiedades) {
  // imprimir can be absent, and then its button is not drawn. Sending depends instead on the
  // customer having a valid phone.
  const { datos, imprimir, mandar } = useMandarAvisoFiado();
  // El de ahora: otra caja puede recibirle uno más mientras se le da su comprobante.
  const [abono] = useState(() => cliente.movimientos.find(esAbono));
  // If no payment was found, the body is empty, without change or receipt buttons, but the footer
  // button still closes the window. The change takes the place of the total when it is above zero:
  // 20 is shown, while 0 leaves the summary without a total.
  return (
    <Modal
      open={open}
      onClose={onClose}
      title="Abono registrado"
      sub={nombreCliente(cliente)}
      footer={
        <Boton tipo="principal" autoFocus onClick={onClose}>
          Listo
        </Boton>
      }
    >
      {abono && (
        <>
          <Resumen
            renglones={[
              { nombre: 'Abonó', valor: formatearPesos(abono.monto), tono: 'pos' },
              { nombre: 'Debe ahora', valor: formatearPesos(cliente.deuda) },
            ]}
            total={cambio > 0 ? { nombre: 'Cambio', valor: formatearPesos(cambio), tono: 'pos' } : undefined}
          />
          <div className="fiado-botones">
            {imprimir && (
              <Boton icono={IconImprimir} onClick={() => imprimir(cliente, abono)}>
                Imprimir comprobante
              </Boton>
            )}
            {telefonoValido(cliente.telefono) && (
              <Boton icono={IconChat} onClick={() => mandar(cliente, mensajeDeAbono(cliente, abono, datos))}>
                Mandar por WhatsApp
              </Boton>
            )}
          </div>
        </>
      )}
    </Modal>
  );
}
