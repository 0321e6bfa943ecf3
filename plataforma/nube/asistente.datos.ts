import { formatearPesos } from '../../src/base/formatos.ts';
import { contarCon } from '../../src/base/texto.ts';
import type { EstadoDeFalla } from './comun.ts';

/** La palabra que elige cada respuesta, con mayúsculas o sin ellas. Si hay varias, gana la primera. */

const accion = (herramienta: string, argumentos: Record<string, unknown> = {}) => ({
  herramienta,
  argumentos,
  id: `local-${herramienta}`,
});

/** Sin `ok`, la página no la puede entender. */
export const RESPUESTA_INVALIDA = { RespuestaInvalida: 'Algo que no es una respuesta.' };

export const RESPUESTAS: Readonly<Record<string, object | string>> = {
  ...RESPUESTA_INVALIDA,
  // Trae lo que un modelo puede equivocar: nada de esto debe llegar a la pantalla.
  MalHecha: {
    texto: { de: 'otra forma' },
    mesa: {
      titulo: ['x'],
      piezas: [
        null,
        { tipo: 'nota', texto: {} },
        { tipo: 'ranking', entidad: 'producto', metrica: 'ventas', periodo: 'hoy', vista: '__proto__' },
      ],
    },
    ordenesExtra: 'ninguna',
  },
  ErrorRaro: { ok: false, codigo: 'ErrorRaro', error: { de: 'otra forma' } },
  SinFin: { texto: `Esto no ${'termina'.repeat(9000)}` },
  // Lo que un modelo haría mal: volver a proponer lo que ya no se quiere.
  'mejor no': { accion: accion('actualizar_precio', { producto: 'coca de 600', ajuste: 2 }) },
  tabla: {
    texto:
      'Esto es lo que más se vendió:\n\n| Producto | Vendido |\n| --- | --- |\n| Coca-Cola 600ml | $540.00 |',
  },
  herramienta: {
    texto: 'Te abro el reporte del mes.',
    accion: accion('generar_reporte_pdf', { periodo: 'mes' }),
  },
  // De cinco órdenes más, la página toma tres.
  'varias cosas': {
    accion: accion('registrar_gasto'),
    ordenesExtra: [
      'alta_cliente',
      'registrar_merma',
      'crear_categoria',
      'alta_proveedor',
      'registrar_faltante',
    ].map((una) => accion(una)),
  },
  'ayer contra hoy': {
    texto: 'Así van las ventas de ayer contra las de hoy.',
    mesa: {
      titulo: 'Ayer contra hoy',
      piezas: [
        { tipo: 'cifras', periodo: 'hoy', comparar: 'ayer', metricas: ['ventas', 'ganancia'] },
        { tipo: 'serie', periodo: 'hoy', comparar: 'ayer', metrica: 'ventas', por: 'hora' },
      ],
    },
  },
  gráfica: {
    texto: '',
    mesa: {
      titulo: 'Lo vendido hoy',
      piezas: [
        { tipo: 'reparto', entidad: 'producto', metrica: 'ventas', periodo: 'hoy', vista: 'dona' },
        { tipo: 'cifras', periodo: 'hoy', comparar: 'ayer', metricas: ['ventas', 'ganancia'] },
        { tipo: 'tabla', fuente: 'sin_ventas', periodo: 'ultimos_7', limite: 5 },
      ],
    },
  },
  'me debe': {
    texto: 'A la izquierda están, del que más te debe al que menos.',
    mesa: { titulo: 'Quién te debe', piezas: [{ tipo: 'tabla', fuente: 'deudores' }] },
  },
  'vendido hoy': {
    tipo: 'requiere_consulta',
    consulta: { nombre: 'consultar_caja_y_finanzas', argumentos: { rango_fechas: 'hoy' } },
  },
  existencia: {
    tipo: 'requiere_consulta',
    consulta: { nombre: 'consultar_catalogo', argumentos: { termino_busqueda: 'coca' } },
  },
  'me abonó': { accion: accion('abonar_deuda', { cliente: 'María López', monto: 300 }) },
  súbele: { accion: accion('actualizar_precio', { producto: 'coca de 600', ajuste: 2 }) },
  merma: { accion: accion('registrar_merma') },
  llévame: { accion: accion('abrir_pantalla', { pantalla: 'inventario' }) },
};

export type Encontrado = Record<string, Record<string, number>> & {
  productos?: { nombre: string; existencia: number; unidad: string; precio_venta_mxn: number }[];
};

/** Cómo se cuenta lo que la página buscó en la tienda; lo demás va tal como llegó. */
export const LO_ENCONTRADO: Readonly<Record<string, (resultado: Encontrado) => string>> = {
  consultar_caja_y_finanzas: ({ ventas, ganancias, caja }) =>
    ventas && ganancias && caja
      ? `Llevas ${formatearPesos(ventas.vendido_mxn)} en ${contarCon(ventas.tickets ?? 0, 'ticket', 'tickets')}, y te dejaron ${formatearPesos(ganancias.generada_mxn)}. En el cajón debe haber ${formatearPesos(caja.efectivo_esperado_mxn)}.`
      : 'La caja está cerrada: ábrela y te digo cómo vas.',
  consultar_catalogo: ({ productos = [] }) =>
    productos
      .map(
        (p) => `Quedan ${p.existencia} ${p.unidad} de ${p.nombre}, a ${formatearPesos(p.precio_venta_mxn)}.`,
      )
      .join('\n') || 'No encontré ese producto.',
};

/** Lo que no está en la tienda: se contesta hasta que la persona dice que sí. */
export const DE_AFUERA = {
  palabra: 'clima',
  respuesta: {
    texto: 'Eso no está en los datos de tu tienda. ¿Te lo contesto con lo que sé?',
    motivoFin: 'confirmar_externo',
  },
};

export const COSTO = {
  tokensEntrada: 5200,
  tokensSalida: 140,
  segundosAudio: 0,
  segundosFacturados: 0,
  caracteresVoz: 0,
  costoTokensUsd: 0.0021,
  tokensConCostoEntrada: 5200,
  tokensConCostoSalida: 140,
  transcribeUsd: 0,
  bedrockUsd: 0.0021,
  pollyUsd: 0,
  totalUsd: 0.0021,
  totalMxn: 0.04,
  tipoCambio: 18.5,
};

/** El error que la página lee como cada uno de sus códigos. */
export const FALLAS: Readonly<Record<string, EstadoDeFalla>> = {
  SinTienda: 'FAILED_PRECONDITION',
  SinSesion: 'UNAUTHENTICATED',
  SinFuncion: 'NOT_FOUND',
  TiempoAgotado: 'DEADLINE_EXCEEDED',
  LimiteDePeticiones: 'RESOURCE_EXHAUSTED',
  SinConexion: 'UNAVAILABLE',
  ErrorDesconocido: 'INTERNAL',
};

/** La página deja de esperar la lectura antes. */
export const TARDA = { palabra: 'tarda', ms: 60_000 };
