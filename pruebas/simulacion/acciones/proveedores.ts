import { aCentavos, aPesos } from '../../../src/base/dinero.ts';
import type {
  FavorDeIntercambio,
  Intercambio,
  PlanIntercambio,
} from '../../../src/base/tipos/proveedores.ts';
import type { Azar } from '../../../src/reglas/demo/azar.ts';
import { cierreDevolucionProveedor } from '../../../src/reglas/existencias/devolucionesProveedor.ts';
import { deudaProveedor } from '../../../src/reglas/proveedores/deudas.ts';
import { planDeIntercambio, revisarIntercambio } from '../../../src/reglas/proveedores/intercambios.ts';
import { saldoPendiente, totalSaldosDeProveedor } from '../../../src/reglas/proveedores/saldos.ts';
import type { ValorTienda } from '../../../src/state/tienda/tienda.ts';
import { type Acciones, alguno, type EnSusManos, pesos } from './accion.ts';

interface Trato {
  plan: PlanIntercambio;
  /** Lo que la tienda pone de más. */
  faltaC: number;
  fuente: 'credito' | 'externo';
}

/** Lo que se acuerda con el proveedor por algo apartado; nada si no se puede. */
function acordar(t: ValorTienda, azar: Azar, pendiente?: Intercambio, enPedido = false): Trato | null {
  const prodRecibe = alguno(t.productos, azar);
  const favor = alguno<FavorDeIntercambio>(['dio', 'cuenta', 'aparte', 'siguiente', 'perdida'], azar) ?? null;
  const totalE = pesos(azar, 80);
  const totalR = pesos(azar, 80);
  const [entregan, reciben] = [azar.entero(1, 3), azar.entero(1, 3)];
  const fuente = azar.numero() < 0.5 ? 'credito' : 'externo';
  if (!pendiente || !prodRecibe) return null;
  const cierre = { favor, destino: 'cajon' as const };
  const revision = revisarIntercambio({
    pendiente,
    entrega: {
      cantidad: Math.min(pendiente.cantidad, entregan),
      valor: { porPieza: null, total: totalE },
    },
    recibe: { cantidad: reciben, valor: { porPieza: null, total: totalR } },
    cierre,
    pagoProblema: null,
    enPedido,
    cajaAbierta: t.caja.abierta,
    prodRecibe,
  });
  if (revision.problema) return null;
  const faltaC = Math.max(0, revision.difC ?? 0);
  const plan = planDeIntercambio({
    pendiente,
    compra: t.recepciones.find((r) => r.id === pendiente.compraId) ?? null,
    revision,
    prodRecibe,
    cierre,
    montosPago: faltaC > 0 && !enPedido ? { [fuente]: faltaC } : {},
    enPedido,
  });
  return { plan, faltaC, fuente };
}

function hacerIntercambio(t: ValorTienda, azar: Azar, enSusManos: EnSusManos): void {
  const pendiente = alguno(
    t.intercambios.filter((i) => i.estado === 'pendiente' && enSusManos(i)),
    azar,
  );
  const trato = acordar(t, azar, pendiente);
  if (!pendiente || !trato) return;
  const { plan, faltaC, fuente } = trato;
  t.hacerIntercambio(pendiente, plan, {
    pagos: faltaC > 0 ? { montos: { [fuente]: aPesos(faltaC) } } : null,
  });
}

/** A veces junto con lo que estaba apartado, y a veces pagando con lo que el proveedor debe. */
function recibirPedido(t: ValorTienda, azar: Azar, enSusManos: EnSusManos): void {
  const proveedor = alguno(t.proveedores, azar);
  const items = Array.from({ length: azar.entero(1, 3) }, () => ({
    producto: alguno(t.productos, azar),
    unidades: azar.entero(1, 20),
    total: pesos(azar, 300),
    base: azar.numero() < 0.1 ? azar.entero(20, 40) : null,
  })).flatMap(({ producto, ...resto }) => (producto ? [{ productoId: producto.id, ...resto }] : []));
  const suyo = t.intercambios.find(
    (i) => i.estado === 'pendiente' && i.proveedorId === proveedor?.id && enSusManos(i),
  );
  const trato = acordar(t, azar, suyo, true);
  const atendidos =
    suyo && trato ? [{ pendiente: suyo, plan: trato.plan, sumaAlPedido: aPesos(trato.faltaC) }] : [];
  const debe = proveedor && enSusManos(proveedor) ? totalSaldosDeProveedor(t.intercambios, proveedor.id) : 0;

  const sumaC = atendidos.length > 0 ? (trato?.faltaC ?? 0) : 0;
  const mercanciaC = items.reduce((suma, i) => suma + aCentavos(i.total), 0);
  const descuentoC = Math.min(aCentavos(debe), mercanciaC);
  const porPagarC = mercanciaC + sumaC - descuentoC;
  const creditoC = Math.floor(porPagarC * azar.numero());
  const delCajonC = Math.floor((porPagarC - creditoC) * alguno([0, 0, 0.3], azar)!);
  t.recibirPedido({
    items,
    proveedorId: proveedor?.id,
    descuento: aPesos(descuentoC),
    suma: aPesos(sumaC),
    atendidos,
    pagos: {
      montos: {
        credito: aPesos(creditoC),
        caja: aPesos(delCajonC),
        externo: aPesos(porPagarC - creditoC - delCajonC),
      },
    },
  });
}

export const PROVEEDORES: Acciones = {
  surtir: { peso: 8, hacer: recibirPedido },
  'pagar a un proveedor': {
    peso: 4,
    hacer(t, azar) {
      const proveedor = alguno(t.proveedores, azar);
      const parte = azar.numero();
      if (!proveedor) return;
      const debeC = aCentavos(deudaProveedor(t.recepciones, proveedor.id));
      const monto = aPesos(Math.ceil(debeC * parte));
      t.abonarProveedor(proveedor.id, monto, { externo: azar.numero() < 0.5 ? monto : 0 });
    },
  },
  'apartar para intercambio': {
    peso: 3,
    hacer(t, azar) {
      const prod = alguno(t.productos, azar);
      const proveedor = alguno(t.proveedores, azar);
      const cantidad = azar.entero(1, 4);
      const compra = t.recepciones.find((r) => r.productoId === prod?.id && r.proveedorId === proveedor?.id);
      if (prod && proveedor) t.apartarParaIntercambio({ prod, cantidad, proveedor, compra });
    },
  },
  intercambiar: { peso: 3, hacer: hacerIntercambio },
  'regresar lo apartado': {
    peso: 1,
    hacer(t, azar, enSusManos) {
      const apartado = alguno(t.intercambios.filter(enSusManos), azar);
      if (apartado) azar.numero() < 0.5 ? t.regresarIntercambio(apartado) : t.intercambioSinCambio(apartado);
    },
  },
  'cobrar un saldo': {
    peso: 2,
    hacer(t, azar, enSusManos) {
      const saldo = alguno(
        t.intercambios.filter((i) => saldoPendiente(i) > 0 && enSusManos({ id: i.proveedorId })),
        azar,
      );
      const destino = azar.numero() < 0.5 ? ('cajon' as const) : ('fuera' as const);
      const loPierde = azar.numero() < 0.2;
      if (!saldo) return;
      if (loPierde) t.perderSaldoProveedor(saldo);
      else t.cobrarSaldoProveedor(saldo, { monto: saldoPendiente(saldo), destino });
    },
  },
  'cerrar una devolución al proveedor': {
    peso: 2,
    hacer(t, azar, enSusManos) {
      const devolucion = t.devolucionesProveedor.find((d) => d.estado === 'pendiente' && enSusManos(d));
      const rechaza = azar.numero() < 0.3;
      const favor = alguno(['dio', 'acredita', 'nada'] as const, azar) ?? 'nada';
      if (!devolucion) return;
      const deuda = deudaProveedor(t.recepciones, devolucion.proveedorId);
      const respuesta = { favor, entra: 'cajon', cobro: 'aparte', devuelve: pesos(azar, 60), deuda } as const;
      if (rechaza) t.rechazarDevolucion(devolucion);
      else
        t.cerrarDevolucionProveedor(
          devolucion,
          cierreDevolucionProveedor({ ...respuesta, devolucion }).cierre,
        );
    },
  },
  'alta de proveedor': {
    peso: 1,
    hacer: (t, azar) => t.altaProveedor({ nombre: `Proveedor ${azar.entero(1, 99)}`, diasCredito: 7 }),
  },
  'eliminar un proveedor': {
    peso: 1,
    hacer(t, azar) {
      const proveedor = alguno(t.proveedores, azar);
      if (proveedor && t.proveedores.length > 2) t.eliminarProveedor(proveedor.id);
    },
  },
};
