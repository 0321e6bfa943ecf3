/**
 * Pedazos de nombre con los que se reconoce una impresora, en su nombre o en el de su controlador.
 * `(?<!\p{L})` es "que no venga pegado a otra palabra".
 */

export const DE_TICKETS = [
  /receipt|thermal|t[ée]rmica|ticket|tiquet/iu,
  /(?<!\p{L})pos[- ]?(?:printer|\d)/iu,
  // Epson, Star y Samsung/Bixolon por modelo: TM-T20, TSP100, SRP-350
  /tm-?[tlmup] ?\d|tsp ?\d|srp-?\d/iu,
  /(?<!\p{L})xp-?[a-z0-9]*\d|xprinter|gprinter|rongta|hoin|munbyn|zjiang|zj-?58/iu,
  /(?<!\p{L})rp-?(?:58|80|3|4)|3n ?star|rpt-?0?\d/iu,
  /ec-?pm|ec ?line|ct-?s\d|citizen ct|bixolon|star (?:tsp|sp|mcp|mpop)/iu,
  /snbc|btp-|poskey|sewoo|lk-t|(?:58|76|80) ?mm/iu,
  // El controlador que Windows pone a una impresora sin disco
  /generic ?\/ ?text only|texto gen[ée]rico|solo texto/iu,
];

/** Estas ganan: un fax o una láser no es ticketera aunque su nombre lleve un 80. */
export const DE_HOJAS_O_ETIQUETAS = [
  /pdf|onenote|xps|fax|send to|enviar a|microsoft/iu,
  /l[aá]ser|laserjet|deskjet|officejet|inkjet|ecotank|ecosys|mfp|pixma|imageclass/iu,
  /brother (?:hl|dcp|mfc)|canon (?:mf|lbp|g\d)|epson (?:l\d|wf|xp-\d{3})/iu,
  /ricoh|kyocera|lexmark|xerox|samsung (?:ml?|sl|clp)/iu,
  /zebra|godex|tsc ?(?:te|tt|da)|label|etiqueta/iu,
];

export const DE_58_MM = [/(?<!\d)58(?!\d)|zj-?58|5[78] ?mm/iu];

export const DE_80_MM = [
  /(?<!\d)(?:76|80)(?!\d)|(?:76|80) ?mm/iu,
  /tm-?t(?:20|70|81|82|88)|tsp ?[1678]\d|srp-?3|ct-?s[3468]|ec-?pm-?80/iu,
];
