/*
 * Builds sample data for each piece type at four sizes, then expands it into one piece per type
 * and view. datosDeMuestra derives the numbers from a fixed date and an index-based wave, without
 * reading the clock or a random source, so the same size gives the same figures. Several pieces
 * share intermediate values such as vendido, costo and generada, so changing one of them moves
 * several charts together. piezasDeMuestra computes the data once and pairs it with the views in
 * VISTAS, recalculating points only for the accumulated series.
 */
import { claveDia, sumarDias } from '../../../base/fechas.ts';
import { acumular } from '../../../reglas/piezas/series.ts';
import type { DatosPorTipo, PiezaCalculada, TipoPieza, Tramo } from '../../../reglas/piezas/tipos.ts';

/** Piezas ya calculadas, hechas a mano, para verlas con cualquier cantidad de datos. */

export const CANTIDADES = ['nada', 'uno', 'varios', 'muchos'] as const;
/**
 * Derived from the array, so a size added to CANTIDADES joins the type, and de then needs a value
 * for it too.
 */
export type Cantidad = (typeof CANTIDADES)[number];

/**
 * The length matters: nombre wraps around this list, so adding or removing an entry changes the
 * names given to higher indices.
 */
const PRODUCTOS = [
  'Refresco de cola 600 ml',
  'Huevo blanco',
  'Queso fresco',
  'Leche entera 1 L',
  'Detergente en polvo con aroma a lavanda 900 g',
  'Tortilla de maíz',
  'Agua 1.5 L',
  'Papas saladas 45 g',
  'Frijol negro 1 kg',
  'Pan de caja',
];
/**
 * There are six names, the same number of categories the reparto piece shows before grouping the
 * rest.
 */
const CATEGORIAS = [
  'Abarrotes',
  'Bebidas',
  'Lácteos y huevo',
  'Tortilla y pan',
  'Botanas y dulces',
  'Limpieza',
];

/**
 * Past the tenth product the names repeat with the index attached, which keeps them distinct:
 * nombre(12) gives "Queso fresco · 12".
 */
const nombre = (i: number): string =>
  i < PRODUCTOS.length ? PRODUCTOS[i]! : `${PRODUCTOS[i % PRODUCTOS.length]} · ${i}`;

/** Siempre el mismo vaivén, para comparar dos fotos. */
const vaiven = (i: number): number => Math.abs(Math.sin(i * 12.9898) * 43758.5453) % 1;
/**
 * Keeps the amount between 25% and 100% of tope, rounded to cents, so a positive tope of ordinary
 * size never yields zero. At index 0 the wave is 0, so monto(0, 520) is 130.
 */
const monto = (i: number, tope: number): number => Math.round(tope * (0.25 + 0.75 * vaiven(i)) * 100) / 100;
/**
 * A count of 0 gives an empty array, which is how the empty size produces pieces without rows.
 */
const lista = <T>(cuantos: number, hacer: (i: number) => T): T[] =>
  Array.from({ length: cuantos }, (_, i) => hacer(i));

const DINERO = { formato: 'dinero', sensible: false } as const;
/**
 * Spread first in the pieces that use it, so keys written afterwards win: the tickets figure
 * replaces formato with "entero" and keeps sensible as false.
 */
const VENDIDO = { ...DINERO, metrica: 'ventas', etiqueta: 'Vendido' } as const;

/**
 * The mapped type requires an entry for every TipoPieza, so a new type fails type checking until
 * it has sample data.
 */
type Muestra = { [T in TipoPieza]: DatosPorTipo[T] };

export function datosDeMuestra(cantidad: Cantidad): Muestra {
  // Picks the argument for the current size, in the order nada, uno, varios, muchos. All four are
  // evaluated before one is chosen.
  const de = (nada: number, uno: number, varios: number, muchos: number): number =>
    ({ nada, uno, varios, muchos })[cantidad];
  const hay = cantidad !== 'nada';
  // Months count from 0, so this is 21 December 2026. A fixed day keeps the calendar dates the
  // same on every run.
  const hoy = new Date(2026, 11, 21);

  // The empty size still has 13 hours, so its charts keep an axis with values at zero.
  const horas = de(13, 3, 16, 24);
  // With a single sale only hour 1 has money. The larger sizes follow half a sine wave, low at
  // both ends: with 16 hours, index 8 gives sin(9π/18) = 1, the peak. The series also asks for
  // index i + 1 as its reference, so the index can reach horas; dividing by horas + 2 keeps the
  // sine positive even there.
  const valorDeHora = (i: number) =>
    cantidad === 'uno'
      ? i === 1
        ? 86.5
        : 0
      : hay
        ? monto(i, 520) * Math.sin((Math.PI * (i + 1)) / (horas + 2))
        : 0;

  // Must stay at least 1, because the calendar reads the first and last entries without checking
  // that they exist.
  const dias = de(30, 1, 30, 180);
  // Runs from the oldest day to hoy: with 30 days the offsets go from -29 to 0. Every 17th day
  // starting at index 9 has no sales, so 30 days contain two gaps, at indices 9 and 26.
  const delCalendario = lista(dias, (i): [string, number] => [
    claveDia(sumarDias(hoy, i - dias + 1)),
    hay ? (i % 17 === 9 ? 0 : monto(i, 5600)) : 0,
  ]);
  // The strict comparison keeps the earlier day on a tie. Starting from 0 means an empty calendar
  // ends with value 0, which later turns mejor into null.
  const mejorDia = delCalendario.reduce((a, b) => (b[1] > a[1] ? b : a), ['', 0]);

  // Values fall as the index grows, so the rows are already in ranking order: 3186 for the first,
  // 2548.80 for the second and 1593 for the fifth.
  const filas = lista(de(0, 1, 6, 30), (i) => ({
    nombre: nombre(i),
    valor: Math.round(318_600 / (1 + i * 0.25)) / 100,
    unidad: null,
  }));

  // Splits total into decreasing shares. Two pieces weigh 1 and 0.714, so 100 becomes 58.33 and
  // 41.67. parte keeps full precision, while each valor is rounded separately, so the values may
  // differ from total by a few cents.
  const tramos = (cuantos: number, total: number, nombres: (i: number) => string): Tramo[] => {
    const pesos = lista(cuantos, (i) => 1 / (1 + i * 0.4));
    // With no pieces this is 0, but the map below then has nothing to divide.
    const suma = pesos.reduce((a, b) => a + b, 0);
    return pesos.map((peso, i) => ({
      nombre: nombres(i),
      valor: Math.round((total * peso * 100) / suma) / 100,
      parte: peso / suma,
    }));
  };
  const total = de(0, 86.5, 29_355, 1_293_550);
  // Past the six known names it numbers from 1, so index 6 becomes "Categoría 7".
  const categoria = (i: number) => CATEGORIAS[i] ?? `Categoría ${i + 1}`;
  // The largest size has 14 categories with 60 children each. A child's parte comes back relative
  // to its category; multiplying by the category's parte makes it a share of the whole, so half of
  // a 20% category is 0.1.
  const jerarquia = tramos(de(0, 1, 6, 14), total, categoria).map((tramo, c) => ({
    ...tramo,
    hijos: tramos(de(0, 1, 4, 60), tramo.valor, (i) => nombre(c + i * 3)).map((hijo) => ({
      ...hijo,
      parte: hijo.parte * tramo.parte,
    })),
  }));
  // Drops hijos from the flat list; the nested version travels separately in jerarquia.
  const conOtros = jerarquia.slice(0, 6).map(({ hijos, ...tramo }) => tramo);
  const resto = jerarquia.slice(6).reduce((suma, { valor }) => suma + valor, 0);
  // Only the largest size has more than six categories, so only there are the remaining eight
  // merged into "Otras". The check also avoids dividing by a total of 0 when there is no data.
  if (resto > 0)
    conOtros.push({ nombre: 'Otras', valor: Math.round(resto * 100) / 100, parte: resto / total });

  const vendido = de(0, 86.5, 29_355, 1_293_550.75);
  // Multiplying by 76 and dividing by 100 after rounding takes 76% in whole cents: 86.50 gives
  // 65.74.
  const costo = Math.round(vendido * 76) / 100;
  // Rounded again because subtracting decimals can leave a tiny binary remainder. With 86.50 sold
  // this is 20.76.
  const generada = Math.round((vendido - costo) * 100) / 100;
  // In the largest size expenses exceed the 310,452.18 earned, so neta is -79,547.82 and the
  // pieces also get a loss to draw. In the middle size neta is 5,645.20.
  const gastos = de(0, 0, 1400, 390_000);
  const neta = Math.round((generada - gastos) * 100) / 100;

  // The table shows this many rows out of 86, so ocultas is 80 with 6 rows and 56 with 30. Totals
  // appear only with more than one row.
  const renglones = de(0, 1, 6, 30);
  // Some literals depend on each other and must change together. In escenario, 24 pieces at 14
  // cost 336; charging 16 each brings 384, earns 48 and leaves a 12.5% margin, 48 below the 432 of
  // the regular price. At 13 each it brings 312 and loses 24. In flujo, the shares 0.03, 0.2 and
  // 0.77 use up generada exactly. In cascada, writing 0 - costo yields plain 0 for empty data,
  // where a unary minus would yield -0.
  return {
    cifras: {
      periodo: 'Hoy',
      comparar: 'Ayer',
      valores: [
        { ...VENDIDO, valor: vendido, referencia: de(0, 0, 27_000, 1_193_000) },
        {
          ...VENDIDO,
          metrica: 'tickets',
          etiqueta: 'Tickets',
          formato: 'entero',
          valor: de(0, 1, 431, 12_880),
          referencia: 57,
        },
        {
          ...VENDIDO,
          metrica: 'ganancia',
          etiqueta: 'Ganancia',
          sensible: true,
          valor: generada,
          referencia: de(0, 20, 6500, 300_000),
        },
        {
          ...VENDIDO,
          metrica: 'costo',
          etiqueta: 'Costo de lo vendido',
          sensible: true,
          valor: costo,
          referencia: de(0, 60, 20_000, 990_000),
        },
      ],
    },
    comparacion: {
      ...VENDIDO,
      barras: ['Los 30 días anteriores', 'Mes pasado (noviembre)', 'Últimos 30 días']
        .slice(-de(3, 1, 3, 3))
        .map((periodo, i) => ({
          nombre: periodo,
          valor: hay ? vendido * (0.9 + i * 0.05) : 0,
        })),
    },
    contraste: {
      periodos: ['Mes pasado (noviembre)', 'Los 7 días anteriores', 'Últimos 7 días'].slice(-de(2, 1, 2, 3)),
      grupos: (
        [
          ['ventas', 'Vendido', 'dinero', 29_355],
          ['tickets', 'Tickets', 'entero', 431],
          ['ticket_promedio', 'Ticket promedio', 'dinero', 68.11],
          ['ganancia', 'Ganancia', 'dinero', 7013.2],
          ['fiado', 'Fiado nuevo', 'dinero', 2050],
        ] as const
      )
        .slice(0, de(5, 1, 5, 5))
        .map(([metrica, etiqueta, formato, tope], g) => {
          // Multiplying the group by 3 gives each metric its own stretch of the wave, because
          // there are at most three periods.
          const valores = lista(de(2, 1, 2, 3), (i) => (hay ? monto(g * 3 + i, tope) : 0));
          // With no data the maximum is 0; using 1 instead keeps the indices at 0 rather than NaN.
          const mayor = Math.max(...valores) || 1;
          // indices puts each metric on its own 0 to 100 scale, so money and ticket counts can
          // share a chart: values 50 and 200 become 25 and 100.
          return {
            metrica,
            etiqueta,
            formato,
            sensible: metrica === 'ganancia',
            valores,
            indices: valores.map((valor) => (valor / mayor) * 100),
          };
        }),
    },
    serie: {
      ...VENDIDO,
      periodo: 'Hoy',
      comparar: cantidad === 'uno' ? null : 'Ayer',
      por: 'hora',
      acumulada: false,
      puntos: lista(horas, (i) => ({
        etiqueta: `${i + de(8, 8, 6, 0)}:00`,
        valor: valorDeHora(i),
        referencia: cantidad === 'uno' ? null : valorDeHora(i + 1) * 0.8,
      })),
      porVenir: de(4, 0, 3, 5),
    },
    calor: {
      ...VENDIDO,
      periodo: 'Últimos 30 días',
      horas: lista(horas, (i) => `${i + de(8, 8, 6, 0)}:00`),
      dias: ['Lun', 'Mar', 'Mié', 'Jue', 'Vie', 'Sáb', 'Dom'],
      celdas: lista(horas * 7, (i): [number, number, number] => {
        // Cells go hour by hour with seven days in each, so index 9 is hour 1, day 2 (Mié). That
        // is the single sale's cell, in the same hour valorDeHora uses.
        const hora = Math.floor(i / 7);
        return [hora, i % 7, cantidad === 'uno' ? (i === 9 ? 86.5 : 0) : valorDeHora(hora) * vaiven(i)];
      }),
      max: de(0, 86.5, 400, 400),
      mejor: hay ? 'Sáb a las 18:00' : null,
      vacio: !hay,
    },
    calendario: {
      ...VENDIDO,
      periodo: `Últimos ${dias} días`,
      desde: delCalendario[0]![0],
      hasta: delCalendario[dias - 1]![0],
      dias: delCalendario,
      max: mejorDia[1],
      mejor: mejorDia[1] > 0 ? { fecha: mejorDia[0], valor: mejorDia[1] } : null,
      conVenta: delCalendario.filter(([, valor]) => valor > 0).length,
    },
    ranking: { ...VENDIDO, periodo: 'Últimos 7 días', entidad: 'producto', orden: 'mas', filas },
    reparto: {
      ...VENDIDO,
      periodo: 'Últimos 7 días',
      entidad: 'categoria',
      total,
      tramos: conOtros,
      jerarquia,
    },
    tabla: {
      titulo: 'Lo vendido · Últimos 7 días',
      columnas: [
        { titulo: 'Producto', formato: 'texto', sensible: false, suma: false },
        { titulo: 'Cantidad', formato: 'texto', sensible: false, suma: false },
        { titulo: 'Vendido', formato: 'dinero', sensible: false, suma: true },
        { titulo: 'Ganancia', formato: 'dinero', sensible: true, suma: true },
      ],
      filas: lista(renglones, (i) => [
        nombre(i),
        `${Math.round(monto(i, 180))} pz`,
        monto(i, 3200),
        monto(i + 5, 700),
      ]),
      totales: renglones > 1 ? [null, null, 29_355, 7013.2] : null,
      cuantas: de(0, 1, 86, 86),
      ocultas: renglones > 1 ? 86 - renglones : 0,
    },
    medidor: {
      ...DINERO,
      periodo: 'Últimos 7 días',
      metrica: 'margen',
      etiqueta: 'Margen',
      formato: 'porcentaje',
      valor: de(0, 4, 23.9, 61),
      meta: 28,
      metaNombre: 'Tu margen objetivo',
      parte: de(0, 4, 23.9, 61) / 28,
      escala: de(34, 34, 34, 73),
    },
    cascada: {
      ...DINERO,
      periodo: 'Últimos 7 días',
      sensible: true,
      pasos: [
        { nombre: 'Vendido', valor: vendido, clase: 'total' },
        { nombre: 'Costo de la mercancía', valor: 0 - costo, clase: 'resta' },
        { nombre: 'Ganancia generada', valor: generada, clase: 'subtotal' },
        { nombre: 'Mermas', valor: 0, clase: 'resta' },
        { nombre: 'Gastos', valor: 0 - gastos, clase: 'resta' },
        { nombre: 'Otros ingresos', valor: 0, clase: 'suma' },
        { nombre: 'Ganancia neta', valor: neta, clase: 'total' },
      ],
    },
    flujo: {
      ...DINERO,
      periodo: 'Últimos 7 días',
      sensible: true,
      nodos: hay
        ? cantidad === 'uno'
          ? ['Cobrado', 'Vendido']
          : [
              'Cobrado',
              'Fiado',
              'Vendido',
              'Costo de la mercancía',
              'Ganancia generada',
              'Mermas',
              'Gastos',
              'Otros ingresos',
              'Ganancia neta',
            ]
        : [],
      enlaces: hay
        ? cantidad === 'uno'
          ? [{ de: 'Cobrado', a: 'Vendido', valor: vendido }]
          : [
              { de: 'Cobrado', a: 'Vendido', valor: vendido * 0.93 },
              { de: 'Fiado', a: 'Vendido', valor: vendido * 0.07 },
              { de: 'Vendido', a: 'Costo de la mercancía', valor: costo },
              { de: 'Vendido', a: 'Ganancia generada', valor: generada },
              { de: 'Ganancia generada', a: 'Mermas', valor: generada * 0.03 },
              { de: 'Ganancia generada', a: 'Gastos', valor: generada * 0.2 },
              { de: 'Otros ingresos', a: 'Ganancia neta', valor: 300 },
              { de: 'Ganancia generada', a: 'Ganancia neta', valor: generada * 0.77 },
            ]
        : [],
      neta,
      vacio: !hay,
    },
    escenario: {
      ...DINERO,
      sensible: true,
      producto: 'Refresco de cola 600 ml',
      unidad: 'pz',
      cantidad: 24,
      existencia: de(0, 18, 48, 48),
      costoUnitario: 14,
      costoTotal: 336,
      escenarios: [
        cantidad === 'uno'
          ? { nombre: 'Con el trato', cobras: 312, ganas: -24, porPieza: 13, margen: -7.7 }
          : { nombre: 'Con el trato', cobras: 384, ganas: 48, porPieza: 16, margen: 12.5 },
        { nombre: 'A tu precio', cobras: 432, ganas: 96, porPieza: 18, margen: 22.2 },
      ],
      diferencia: cantidad === 'uno' ? -120 : -48,
      bajoCosto: cantidad === 'uno',
    },
    dispersion: {
      periodo: 'Últimos 7 días',
      ejeX: { clave: 'unidades', etiqueta: 'Unidades vendidas', formato: 'cantidad', sensible: false },
      ejeY: { clave: 'margen', etiqueta: 'Margen', formato: 'porcentaje', sensible: true },
      sensible: true,
      mediaX: 54,
      mediaY: 25,
      puntos: lista(de(0, 1, 14, 20_000), (i) => ({
        nombre: nombre(i),
        // De casi todos se vende poco, y el margen anda cerca del objetivo.
        x: Math.round(180 * vaiven(i) ** 3),
        y: 50 * ((vaiven(i + 31) + vaiven(i + 7) + vaiven(i + 90)) / 3) ** 1.3,
        tam: 3000 * vaiven(i) ** 3 * (0.4 + vaiven(i + 9)),
      })),
    },
    linea_tiempo: {
      titulo: 'Cuenta de Carmen Ríos',
      subtitulo: hay ? { etiqueta: 'Debe hoy', valor: 236, formato: 'dinero', tono: 'pendiente' } : null,
      eventos: lista(de(0, 1, 4, 30), (i) => ({
        cuando: `sáb ${30 - i} nov, 18:42`,
        titulo: i % 2 ? 'Abonó' : 'Se le fió',
        detalle: i % 2 ? 'Efectivo' : 'Leche entera 1 L, Pan de caja',
        valor: monto(i, 220),
        formato: 'dinero',
        tono: i % 2 ? 'bien' : 'pendiente',
      })),
      ocultos: de(0, 0, 8, 120),
    },
    ficha: {
      entidad: 'cliente',
      titulo: 'Don Beto (el de la esquina)',
      subtitulo: 'Cliente de fiado',
      campos: [
        { etiqueta: 'Debe', valor: 412.5, formato: 'dinero' as const, tono: 'pendiente' as const },
        { etiqueta: 'Límite de crédito', valor: 400, formato: 'dinero' as const },
        { etiqueta: 'Usado del límite', valor: 103.1, formato: 'porcentaje' as const, tono: 'mal' as const },
        { etiqueta: 'Días sin pagar', valor: '22 días', formato: 'texto' as const, tono: 'mal' as const },
        {
          etiqueta: 'Último abono',
          valor: 100,
          formato: 'dinero' as const,
          tono: 'bien' as const,
          nota: 'dom 29 nov, 19:12',
        },
      ].slice(0, de(0, 1, 5, 5)),
    },
    progreso: {
      titulo: 'Cuánto han usado de su crédito',
      sensible: false,
      items: lista(de(0, 1, 4, 16), (i) => ({
        nombre: ['Don Beto (el de la esquina)', 'Carmen Ríos', 'Familia Ordóñez', 'Maestra Lety'][i % 4]!,
        valor: 412.5 / (i + 1),
        tope: 400,
        formato: 'dinero',
        parte: 412.5 / 400 / (i + 1),
        tono: i === 0 ? 'mal' : 'pendiente',
      })),
      ocultos: de(0, 0, 1, 40),
    },
    nota: {
      texto:
        'El huevo subió dos pesos con el proveedor: a $46.00 el kilo te deja 17.4% y tu objetivo es 28%.',
    },
  };
}

/** Cada aspecto de cada tipo, en el orden en que conviene mirarlos. */
const VISTAS: readonly (readonly [tipo: TipoPieza, ...vistas: (string | null)[]])[] = [
  ['cifras', null],
  ['serie', 'area', 'columnas', 'acumulada', null, 'escalones'],
  ['calor', null],
  ['calendario', null],
  ['ranking', 'barras', 'lista', 'columnas', 'embudo', 'mosaico'],
  ['reparto', 'dona', null, 'rosa', 'sol', 'mosaico', 'franja'],
  ['comparacion', null, 'barras'],
  ['contraste', null, 'radar'],
  ['medidor', 'aguja', 'anillo', 'barra', null],
  ['cascada', null],
  ['flujo', null],
  ['dispersion', 'puntos', 'burbujas'],
  ['escenario', null, 'barras'],
  ['tabla', null],
  ['linea_tiempo', null],
  ['ficha', null],
  ['progreso', null, 'anillos'],
  ['nota', null],
];

/**
 * Returns the pieces in VISTAS order, one for each listed view. A null entry is a view too and
 * yields a piece whose vista is null.
 */
export function piezasDeMuestra(cantidad: Cantidad): PiezaCalculada[] {
  // Computed once, so the views of one type share the same nested arrays and must not modify them.
  const muestra = datosDeMuestra(cantidad);
  return VISTAS.flatMap(([tipo, ...vistas]) =>
    vistas.map((vista) => {
      // The cast is needed because TypeScript cannot tie tipo to the matching data while both vary
      // in the loop.
      const pieza = { tipo, vista, tamano: null, ...muestra[tipo] } as PiezaCalculada;
      // Only the accumulated series view needs different numbers; every other piece leaves here
      // with its sample data as it is.
      if (pieza.tipo !== 'serie' || vista !== 'acumulada' || pieza.error !== undefined) return pieza;
      const { puntos } = pieza as unknown as DatosPorTipo['serie'];
      const valores = acumular(puntos.map(({ valor }) => valor));
      // The reference is accumulated separately, so both lines are running totals and can be
      // compared at the same hour.
      const antes = acumular(puntos.map(({ referencia }) => referencia));
      // Builds new points instead of changing the existing ones, since the other series views
      // still use the hourly amounts. acumulada and puntos come after the spread so that they
      // replace the originals.
      return {
        ...pieza,
        acumulada: true,
        puntos: puntos.map(({ etiqueta }, i) => ({ etiqueta, valor: valores[i], referencia: antes[i] })),
      } as PiezaCalculada;
    }),
  );
}
