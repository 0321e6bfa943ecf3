/** Lo que se escribe al buscar sin que diga qué se busca. */
export const PALABRAS_VACIAS_BUSQUEDA: ReadonlySet<string> = new Set(
  (
    'de del la las el los lo un una unos unas y o a al en con por para mi mis tu tus su sus que como donde ' +
    'quiero quisiera necesito deseo ver me se le les es son esta este esto ir voy puedo hay cual cuales'
  ).split(' '),
);
