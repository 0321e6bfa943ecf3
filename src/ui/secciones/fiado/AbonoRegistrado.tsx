import { useEffect, useRef } from 'react';
import { telefonoValido } from '../../../base/contacto';
import { formatearPesos } from '../../../base/formatos';
import type { Cliente } from '../../../base/tipos/clientes';
import { mensajeDeAbono } from '../../../reglas/clientes/estadoCuenta';
import { esAbono } from '../../../reglas/clientes/movimientos';
import { Boton } from '../../piezas/controles/Boton';
import { Resumen } from '../../piezas/datos/Columnas';
import { IconChat, IconImprimir } from '../../piezas/iconos/iconos';
import { useMandarAvisoFiado } from './useMandarAvisoFiado';

/** El abono ya quedó: falta darle su comprobante al cliente, si lo quiere. */
export function AbonoRegistrado({ cliente }: { cliente: Cliente }) {
  const { datos, imprimir, mandar } = useMandarAvisoFiado();
  const abono = cliente.movimientos.find(esAbono);
  if (!abono) return null;
  return (
    <>
      <Resumen
        renglones={[
          { nombre: 'Abonó', valor: formatearPesos(abono.monto), tono: 'pos' },
          { nombre: 'Debe ahora', valor: formatearPesos(cliente.deuda) },
        ]}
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
  );
}

/** Toma el foco, y el Enter que registró el abono, si sigue apretado, no lo toca. */
export function BotonListo({ onClick }: { onClick: () => void }) {
  const boton = useRef<HTMLButtonElement>(null);
  useEffect(() => boton.current?.focus(), []);
  return (
    <Boton
      ref={boton}
      tipo="principal"
      onClick={onClick}
      onKeyDown={(evento) => evento.repeat && evento.preventDefault()}
    >
      Listo
    </Boton>
  );
}
