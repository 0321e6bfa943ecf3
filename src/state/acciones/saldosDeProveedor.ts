import { aCentavos, leerNumero, redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { FormaDeCobroSaldo, Intercambio } from '../../base/tipos/proveedores.ts';
import { type DestinoDelDinero, problemaDelDestino } from '../../reglas/proveedores/destinoDelDinero.ts';
import {
  cambiarFormaDeCobro,
  cobrarSaldo,
  contadoDeMas,
  perderSaldo,
  saldoPendiente,
} from '../../reglas/proveedores/saldos.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { vigilar } from '../nucleo/vigilar.ts';
import type { Bitacora } from './bitacora.ts';
import type { Caja } from './caja.ts';
import type { Existencias } from './existencias.ts';

interface Dominios {
  bitacora: Bitacora;
  caja: Caja;
  existencias: Existencias;
}

const ESPERA_PARA_REVISAR_MS = 3000;

/** Lo que un proveedor quedó debiendo: lo paga, se descuenta después o se pierde. */
export function crearSaldosDeProveedor(nucleo: Nucleo, { bitacora, caja, existencias }: Dominios) {
  const { medio, cambiar, leer, rechazar } = nucleo;
  const ahora = () => medio.ahora().getTime();

  const poner = (id: string, cambio: (intercambio: Intercambio) => Intercambio) =>
    cambiar('intercambios', (lista) => lista.map((i) => (i.id === id ? cambio(i) : i)));

  const conSaldo = ({ id }: Intercambio): Intercambio | null =>
    leer('intercambios').find((i) => i.id === id && saldoPendiente(i) > 0) ?? null;

  function cobrarSaldoProveedor(
    visto: Intercambio,
    { monto: escrito, destino }: { monto: unknown; destino: DestinoDelDinero },
  ): boolean {
    const guardado = conSaldo(visto);
    const monto = redondearPesos(leerNumero(escrito) ?? 0);
    if (!guardado || monto <= 0 || monto > saldoPendiente(guardado)) return false;
    const problema = problemaDelDestino(destino, leer('caja').abierta);
    if (problema) {
      rechazar(problema);
      return false;
    }
    if (destino === 'cajon') {
      const motivo = `Pago de ${guardado.proveedorNombre}`;
      caja.acciones.movimientoCaja({ tipo: 'entrada', monto, motivo });
    }
    poner(guardado.id, (i) => cobrarSaldo(i, { monto, destino, ahora: ahora() }));
    return true;
  }

  function perderSaldoProveedor(visto: Intercambio): boolean {
    const guardado = conSaldo(visto);
    if (!guardado) return false;
    nucleo.sellar('saldoPerdido', guardado);
    existencias.registrarPerdida({
      productoId: guardado.productoId,
      producto: guardado.nombre,
      motivo: `${guardado.proveedorNombre} no pagó lo que debía`,
      perdida: saldoPendiente(guardado),
    });
    poner(guardado.id, (i) => perderSaldo(i, ahora()));
    return true;
  }

  /**
   * Dos cajas que no se ven pueden gastar el mismo saldo, o una darlo por perdido y la otra cobrarlo. Lo hecho no se
   * deshace, y alguien tiene que aclararlo. Se dice en las que estén abiertas; si no hay ninguna, en la primera que abra.
   * En la bitácora queda un solo renglón aunque lo apunten varias: todas le ponen el mismo id.
   */
  function vigilarSaldos(): () => void {
    let revisados: readonly Intercambio[] = [];
    return vigilar(nucleo, {
      espera: ESPERA_PARA_REVISAR_MS,
      falta: () => leer('intercambios') !== revisados,
      revisar() {
        const antes = new Map(revisados.map((saldo) => [saldo.id, contadoDeMas(saldo)]));
        for (const { id, nombre, proveedorNombre, deMasDicho = 0, ...saldo } of leer('intercambios')) {
          const deMas = contadoDeMas(saldo);
          if (deMas <= (antes.get(id) ?? deMasDicho)) continue;
          const detalle = saldo.perdidaSaldo
            ? `Una caja dio por perdido el saldo de ${proveedorNombre} y otra lo usó: ${formatearPesos(deMas)} están contados dos veces.`
            : `Dos cajas usaron el mismo saldo de ${proveedorNombre}: van ${formatearPesos(deMas)} de más.`;
          rechazar(detalle);
          if (deMas === deMasDicho) continue;
          poner(id, (i) => ({ ...i, deMasDicho: deMas }));
          bitacora.acciones.registrarMovimiento({
            id: `mv_${id}_${aCentavos(deMas)}`,
            tipo: 'intercambio',
            nombre,
            detalle,
            // No lo hizo quien está usando esta caja.
            empleado: '',
            empleadoId: null,
          });
        }
        revisados = leer('intercambios');
      },
    });
  }

  return {
    empezar: vigilarSaldos,
    acciones: {
      cobrarSaldoProveedor,
      perderSaldoProveedor,
      cambiarCobroSaldo: ({ id }: Intercambio, cobro: FormaDeCobroSaldo): void =>
        poner(id, (i) => cambiarFormaDeCobro(i, cobro)),
    },
  };
}
