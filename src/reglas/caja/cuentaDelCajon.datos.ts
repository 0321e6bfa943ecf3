export type ParteDelCajon =
  | 'fondo'
  | 'efectivo'
  | 'abonos'
  | 'entradas'
  | 'salidas'
  /** Se pagó con dinero de otro lado: se dice, pero no cambia el total. */
  | 'externo'
  | 'esperado';

export type LugarDeLaCuenta = 'turno' | 'corte' | 'papel' | 'hoja' | 'correo' | 'avisoAlDueno';

interface NombresDeLaCuenta extends Partial<Record<ParteDelCajon, string>> {
  /** Lo que se aclara de un renglón; lleva la cifra donde dice `$`. */
  notas?: Partial<Record<ParteDelCajon, string>>;
}

/** La misma cuenta, como se dice en cada lugar. Lo que no tiene nombre ahí no se dice. */
export const CUENTA_DEL_CAJON: Record<LugarDeLaCuenta, NombresDeLaCuenta> = {
  turno: {
    fondo: 'Fondo inicial',
    efectivo: 'Ventas cobradas en efectivo',
    abonos: 'Abonos de fiado recibidos',
    entradas: 'Otras entradas',
    salidas: 'Salidas de caja',
    externo: 'Pagado sin tocar el cajón',
    esperado: 'Total en el cajón',
    notas: {
      abonos: 'Dinero de deudas viejas: entra hoy al cajón, pero no es venta de hoy.',
      externo:
        'Se pagaron $ con dinero que no estaba aquí (ventas guardadas de días anteriores o dinero prestado). Queda registrado, pero no cambia este total.',
    },
  },
  corte: {
    fondo: 'Fondo inicial',
    efectivo: 'Ventas en efectivo',
    abonos: 'Abonos de fiado',
    entradas: 'Otras entradas',
    salidas: 'Salidas',
    externo: 'Pagado sin tocar el cajón',
    esperado: 'Esperado',
    notas: { externo: '$ que no salieron de este cajón.' },
  },
  papel: {
    fondo: 'Fondo inicial',
    efectivo: '+ Ventas en efectivo',
    abonos: '+ Abonos de fiado',
    entradas: '+ Otras entradas',
    salidas: '- Salidas',
    externo: '  Pagado sin tocar el cajón',
    esperado: 'DEBERÍA HABER',
  },
  hoja: {
    fondo: 'Fondo inicial',
    efectivo: 'Ventas en efectivo',
    abonos: 'Abonos de fiado recibidos',
    entradas: 'Entradas que no son venta',
    salidas: 'Salidas del cajón',
    esperado: 'Debería haber',
  },
  correo: {
    fondo: 'Fondo inicial',
    efectivo: 'Cobrado en efectivo',
    abonos: 'Abonos de fiado recibidos',
    entradas: 'Otras entradas',
    salidas: 'Salidas de caja',
    esperado: 'Debería haber',
  },
  avisoAlDueno: {
    abonos: 'Abonos de fiado recibidos',
    entradas: 'Otras entradas de dinero',
    salidas: 'Salidas de dinero del cajón',
    esperado: 'Debía haber en el cajón',
  },
};
