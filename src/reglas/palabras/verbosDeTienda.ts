/** Lo que se hace en una tienda, dicho de cualquier manera: "súbele", "llegaron", "me pagó". */
const RAICES =
  'abon|abr|agregu?|anot|apunt|aument|baj|borr|caduc|cambi|cerr|cierr|cobr|compr|cont|cre|deb|dej|deposit|devolv|ech|' +
  'elimin|fi|gan|gast|imprim|liquid|llegu?|llev|mand|met|pagu?|ped|perd|perdon|pid|pon|prest|pus|qued|quit|recib|' +
  'registr|regres|romp|sac|sald|saqu|sub|surt|tir|tra|traj|transfer|transfir|vend';
const TERMINACIONES =
  'a|e|i|o|ia|io|an|en|ian|ado|ido|ando|iendo|ar|er|ir|aron|eron|ieron|aste|iste|amos|imos';
const PRONOMBRES = '(?:me|nos|se|te)?(?:l[aeo]s?)?';
const VERBO = new RegExp(
  `^(?:(?:${RAICES})(?:${TERMINACIONES})|pon|d(?:i|io|ieron|oy|a|ar|ando)|d[ae]n?(?=me|le)|haz|hay)${PRONOMBRES}$`,
);
/** Se dicen igual, y son una cosa. */
const SON_COSAS: ReadonlySet<string> = new Set(['cambio', 'gasto', 'saco']);

/** De una palabra como las de `textoParaBuscar`. */
export const esVerboDeTienda = (palabra: string): boolean => VERBO.test(palabra) && !SON_COSAS.has(palabra);
