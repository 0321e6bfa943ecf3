/** Lo que se escribe al buscar sin que diga qué se busca. */
export const PALABRAS_VACIAS_BUSQUEDA: ReadonlySet<string> = new Set(
  (
    'de del la las el los lo un una unos unas y o a al en con por para mi mis tu tus su sus que como donde ' +
    'quiero quisiera necesito deseo ver me se le les es son esta este esto ir voy puedo hay cual cuales'
  ).split(' '),
);

/** Lo que acompaña a un nombre sin distinguirlo de otro: "la coca de 600", "doña Mari". */
export const PALABRAS_VACIAS: ReadonlySet<string> = new Set(
  (
    'el la los las un una unos unas de del al y con para mi su lo le ese esa este esta ' +
    'don dona sr sra senor senora srita senorita'
  ).split(' '),
);
