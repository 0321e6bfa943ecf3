import { type Acciones, alguno, pesos } from './accion.ts';

/** La libreta, el cajón y los gastos. */
export const DINERO: Acciones = {
  abonar: {
    peso: 12,
    hacer(t, azar) {
      const cliente = alguno(
        t.clientes.filter((c) => c.deuda > 0),
        azar,
      );
      const metodo = alguno(['efectivo', 'tarjeta'] as const, azar);
      if (cliente) t.abonar(cliente.id, pesos(azar, 150), { metodo });
    },
  },
  'corregir un abono': {
    peso: 2,
    hacer(t, azar) {
      const cliente = alguno(t.clientes, azar);
      const abono = cliente?.movimientos.find((m) => m.tipo === 'abono' && !m.perdon && !m.deDevolucion);
      const monto = pesos(azar, 100);
      if (cliente && abono) t.corregirAbono(cliente.id, abono.id, { monto, motivo: 'Se tecleó mal' });
    },
  },
  'perdonar una deuda': {
    peso: 1,
    hacer(t, azar) {
      const cliente = alguno(t.clientes, azar);
      if (cliente) t.perdonarDeuda(cliente.id, { modo: azar.numero() < 0.5 ? 'absorber' : 'poner' });
    },
  },
  'alta de cliente': {
    peso: 1,
    hacer: (t, azar) => t.altaCliente({ nombre: `Cliente ${azar.entero(1, 99)}` }),
  },
  'cambiar un límite': {
    peso: 2,
    hacer(t, azar) {
      const cliente = alguno(t.clientes, azar);
      if (cliente) t.editarCliente(cliente.id, { limite: azar.entero(1, 900) });
    },
  },
  'mover efectivo': {
    peso: 3,
    hacer: (t, azar) =>
      azar.numero() < 0.5
        ? t.movimientoCaja({ tipo: 'entrada', monto: pesos(azar, 200), motivo: 'Cambio' })
        : t.salidaDeCaja({ monto: pesos(azar, 100), motivo: 'Mandado' }),
  },
  'registrar un gasto': {
    peso: 2,
    hacer: (t, azar) => t.registrarGasto({ categoria: 'Luz', monto: pesos(azar, 50), enEfectivoHoy: true }),
  },
  'registrar un ingreso': {
    peso: 1,
    hacer: (t, azar) =>
      t.registrarIngreso({ categoria: 'Renta', monto: pesos(azar, 50), enEfectivoHoy: azar.numero() < 0.5 }),
  },
  'pausar un gasto': {
    peso: 2,
    hacer(t, azar) {
      const gasto = alguno(t.gastos, azar);
      if (gasto) gasto.activo ? t.pausarGasto(gasto.id) : t.reactivarGasto(gasto.id);
    },
  },
  'eliminar un gasto': {
    peso: 1,
    hacer(t, azar, enSusManos) {
      const gasto = alguno(t.gastos.filter(enSusManos), azar);
      if (gasto) t.eliminarGasto(gasto.id);
    },
  },
  'corregir un corte': {
    peso: 1,
    hacer(t, azar) {
      const corte = alguno(t.cortes, azar);
      if (corte) t.corregirConteo(corte.id, pesos(azar, 900), 'Se contó mal');
    },
  },
  'cambiar el fondo de siempre': {
    peso: 1,
    hacer: (t, azar) => t.guardarConfig('caja', { fondoBase: azar.entero(0, 900) }),
  },
};
