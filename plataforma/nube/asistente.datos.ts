import type { EstadoDeFalla } from './comun.ts';

/** La palabra que elige cada respuesta, con mayúsculas o sin ellas. */

export const RESPUESTAS: Readonly<Record<string, object | string>> = {
  tabla: {
    ok: true,
    texto:
      'Esto es lo que más se vendió:\n\n| Producto | Vendido |\n| --- | --- |\n| Coca-Cola 600ml | $540.00 |',
  },
  herramienta: {
    ok: true,
    texto: 'Te abro el reporte del mes.',
    accion: { herramienta: 'generar_reporte_pdf', argumentos: { periodo: 'mes' }, id: 'local-1' },
  },
  // Sin `ok`, la página no la puede entender.
  RespuestaInvalida: 'Algo que no es una respuesta.',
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
