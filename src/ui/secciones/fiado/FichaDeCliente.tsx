/*
 * Draws one customer's card, with the balance, the share of the limit in use, the risk and the
 * actions that apply. It keeps no state: its buttons pass the customer to `recordar` or ask for a
 * window through `poner`, where the key used (`cuenta`, `telefono` or `abono`) says which one.
 * Debt and phone decide which buttons appear, and being the target of Enter makes the payment
 * button the prominent one.
 */
import { memo } from 'react';
import { telefonoLegible, telefonoValido } from '../../../base/contacto.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { ClienteConAtraso } from '../../../base/tipos/clientes.ts';
import type { ConfigTienda } from '../../../base/tipos/config.ts';
import { fechaDePago } from '../../../reglas/clientes/estadoCuenta.ts';
import { nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { diasParaPagar, riesgoDeCliente } from '../../../reglas/clientes/riesgo.ts';
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Barra } from '../../componentes/datos/Datos.tsx';
import { Iniciales } from '../../componentes/datos/Iniciales.tsx';
import { Rotulo } from '../../componentes/dinero/Cifra.tsx';
import { IconAlert, IconChat, IconTelefono } from '../../componentes/iconos/iconos.ts';
import type { PonerVentana } from './VentanasDeLaLibreta.tsx';

interface Propiedades {
  cliente: ClienteConAtraso;
  fiado: ConfigTienda['fiado'];
  /** A quien Enter le abona. */
  objetivo: boolean;
  recordar: (cliente: ClienteConAtraso) => void;
  poner: PonerVentana;
}

/**
 * `memo` compares props by identity, so `recordar` and `poner` must stay the same functions
 * between renders of the list, or every card redraws. Dates are judged at the moment of drawing
 * and are not judged again until a prop changes.
 */
export const FichaDeCliente = memo(({ cliente, fiado, objetivo, recordar, poner }: Propiedades) => {
  const { id, deuda, limite, telefono } = cliente;
  // False for a settled account and also for a negative debt, which is money in the customer's
  // favour.
  const debe = deuda > 0;
  const nombre = nombreCliente(cliente);
  // Chooses between two buttons: with a valid phone and a debt the card offers a reminder, and
  // without a valid phone it offers to add one.
  const conTelefono = telefonoValido(telefono);
  const riesgo = riesgoDeCliente(cliente, fiado, new Date());
  // A limit of 0 means there is none, so the bar stays empty and the division by zero is avoided.
  // Owing 300 of 500 gives 0.6, and owing 700 of 500 stops at 1.
  const nivel = limite > 0 ? Math.min(1, deuda / limite) : 0;

  // `undefined` makes React omit a data attribute, whereas `false` would be written out as the
  // text "false" and still match a selector that asks for its presence. The balance is shown
  // without a sign: a debt of -50 reads "A su favor" with $50.00.
  return (
    <article
      className="card ficha-cliente"
      data-ancla={`cliente:${id}`}
      data-riesgo={debe ? riesgo.nivel : undefined}
      data-objetivo={objetivo || undefined}
    >
      <header className="ficha-cabeza">
        <div className="ficha-identidad">
          <Iniciales nombre={cliente.nombre} />
          <div>
            <h4 className="ficha-nombre" title={nombre}>
              {nombre}
            </h4>
            <small>{telefonoLegible(telefono) || 'Sin teléfono'}</small>
          </div>
        </div>
        <div className="ficha-saldo">
          <small>{deuda < 0 ? 'A su favor' : 'Saldo pendiente'}</small>
          <Rotulo tamano="tarjeta">{formatearPesos(Math.abs(deuda))}</Rotulo>
        </div>
      </header>
      <Barra nivel={nivel} />
      <div className="ficha-limite">
        <span>Límite {formatearPesos(limite)}</span>
        {debe ? (
          <span className={`chip ${riesgo.chip}`}>
            {riesgo.nivel === 'alto' && <IconAlert size={14} />}
            {riesgo.txt}
          </span>
        ) : (
          <span className="chip chip-mute">Al corriente</span>
        )}
      </div>
      <p className="ficha-ultimo">
        {diasParaPagar(cliente, new Date()) === null
          ? `Último abono: ${cliente.ultimoAbono}`
          : `Quedó de pagar el ${fechaDePago(cliente.pagaEl)}`}
      </p>
      <footer className="ficha-acciones">
        <Boton tipo="renglon" onClick={() => poner({ cuenta: id })}>
          Ver cuenta
        </Boton>
        {conTelefono && debe && (
          <Boton
            tipo="renglon"
            icono={IconChat}
            className="btn-wa"
            title={`Abrir WhatsApp con el recordatorio para ${nombre}`}
            onClick={() => recordar(cliente)}
          >
            Recordar
          </Boton>
        )}
        {!conTelefono && (
          <Boton
            tipo="renglon"
            icono={IconTelefono}
            className="btn-tel"
            title={`Guardar el teléfono de ${nombre}`}
            onClick={() => poner({ telefono: id })}
          >
            Añadir número
          </Boton>
        )}
        {debe && (
          <Boton
            tipo={objetivo ? 'principal' : 'sereno'}
            tecla={objetivo ? 'Enter' : undefined}
            className="ficha-abonar"
            onClick={() => poner({ abono: id })}
          >
            {TAREAS.abono.nombre}
          </Boton>
        )}
      </footer>
    </article>
  );
});
