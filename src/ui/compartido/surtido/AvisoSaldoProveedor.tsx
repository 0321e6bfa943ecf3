/*
 * Shows what a supplier owes the shop while an order is being captured, and lets the user decide
 * whether to count it. The decision is held by the caller: null shows the question, true shows the
 * confirmation, and false hides the notice. The buttons just report the new decision through
 * onDecidir, so the notice changes when the caller passes it back.
 */
import { formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import type { Intercambio, Proveedor } from '../../../base/tipos/proveedores.ts';
import type { SaldoAplicado } from '../../../reglas/proveedores/pagoReabasto.ts';
import { saldosAFavor, textoDelCobro } from '../../../reglas/proveedores/saldos.ts';
import { Franja } from '../../componentes/avisos/Franja.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconCash, IconCheck } from '../../componentes/iconos/iconos.ts';

export interface PropiedadesDeAvisoDeSaldo {
  proveedor: Proveedor | null;
  /** Lo que le debe a la tienda en total. */
  saldo: Pesos;
  cuenta: Pick<SaldoAplicado, 'descuento'>;
  /** null mientras no se decide. */
  decidido: boolean | null;
  cambios: readonly Intercambio[];
  /** Sin respuesta, se vuelve a preguntar. */
  onDecidir: (decision: { id: string; tomar: boolean | null }) => void;
}

/** El proveedor debe dinero: en este pedido se le puede descontar. */
export function AvisoSaldoProveedor(propiedades: PropiedadesDeAvisoDeSaldo) {
  const { proveedor, saldo, cuenta, decidido, cambios, onDecidir } = propiedades;
  // A zero or negative balance hides the notice even when the decision was already true.
  if (!proveedor || saldo <= 0 || decidido === false) return null;
  const { id, nombre } = proveedor;
  // Returns the click handler instead of running it, so each button carries its own answer;
  // "Quitar" sends null and brings the question back.
  const decidir = (tomar: boolean | null) => () => onDecidir({ id, tomar });
  if (decidido)
    return (
      <Franja
        icono={IconCheck}
        tono="ok"
        fuerte={`Se toma en cuenta lo que te debe ${nombre}:`}
        botones={
          <Boton tipo="renglon-discreto" onClick={decidir(null)}>
            Quitar
          </Boton>
        }
      >
        {cuenta.descuento > 0
          ? ` pagas ${formatearPesos(cuenta.descuento)} menos en este pedido.`
          : ' se descuenta en cuanto escribas lo que costó.'}
      </Franja>
    );
  // The reason is spelled out for exactly one balance; with none or with several, the text falls
  // back to the general wording.
  const [unico, ...demas] = saldosAFavor(cambios, id);
  return (
    <Franja
      icono={IconCash}
      tono="info"
      fuerte={`${nombre} te debe ${formatearPesos(saldo)}`}
      botones={
        <>
          <Boton tipo="renglon-discreto" onClick={decidir(false)}>
            Omitir
          </Boton>
          <Boton tipo="renglon" onClick={decidir(true)}>
            Tomarlo en cuenta
          </Boton>
        </>
      }
    >
      {unico && demas.length === 0
        ? ` por un intercambio: ${textoDelCobro(unico)}.`
        : ' por tus intercambios.'}
    </Franja>
  );
}
