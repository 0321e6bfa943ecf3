import { useEffect, useRef } from 'react';
import { telefonoValido } from '../../../base/contacto.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import { mensajeDeAbono } from '../../../reglas/clientes/estadoCuenta.ts';
import { esAbono } from '../../../reglas/clientes/movimientos.ts';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { IconChat, IconImprimir } from '../../piezas/iconos/iconos.ts';
import { Resumen } from '../../piezas/ventanas/Columnas.tsx';
import { useMandarAvisoFiado } from './useMandarAvisoFiado.ts';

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
