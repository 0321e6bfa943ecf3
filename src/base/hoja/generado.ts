const diaYHora = new Intl.DateTimeFormat('es-MX', {
  day: '2-digit',
  month: 'long',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
});

/** Cuándo se hizo un documento, como lo dice su encabezado: "21 de diciembre de 2026 a las 08:42 p.m.". */
export const generadoEl = (ahora: Date): string => diaYHora.format(ahora);
