/** Lo que se manda cuando no se sabe un dato. */
export const RELLENOS: ReadonlySet<string> = new Set([
  '?',
  '??',
  '-',
  '--',
  'n/a',
  'na',
  'null',
  'none',
  'undefined',
  'vacio',
  'vacío',
  'desconocido',
  'desconocida',
  'sin especificar',
  'sin nombre',
  'ninguno',
  'ninguna',
  'no especificado',
  'no especificada',
  'producto',
  'productos',
  'articulo',
  'articulos',
  'artículo',
  'artículos',
  'mercancia',
  'mercancía',
  'item',
  'cosa',
  'cliente',
  'clienta',
  'clientes',
  'proveedor',
  'proveedores',
  'persona',
  'nan',
  'infinity',
  '-infinity',
  'true',
  'false',
  '[object object]',
  '0',
]);

/** Lo que puede acompañar a un relleno sin que diga más: "un producto nuevo". */
export const PALABRAS_DE_RELLENO: ReadonlySet<string> = new Set(
  (
    'un una unos unas el la los las de del nuevo nueva nuevos nuevas otro otra otros otras ' +
    'mi su este esta ese esa'
  ).split(' '),
);
