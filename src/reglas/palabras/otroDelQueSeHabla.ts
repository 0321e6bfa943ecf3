import { NUMEROS_EN_PALABRAS } from './numerosEnPalabras.datos.ts';
import { textoParaBuscar } from './textoBusqueda.ts';
import { PALABRAS_VACIAS, PALABRAS_VACIAS_BUSQUEDA } from './vacias.datos.ts';
import { esVerboDeTienda } from './verbosDeTienda.ts';

/** Cuando se habla de alguien o de algo que la tienda no tiene, y el modelo puso en su lugar lo que más se le parece. */

/** Lo que va en el lugar de un nombre sin serlo: "también me pagó", "a cuenta", "de ayer". */
const NO_ES_NOMBRE: ReadonlySet<string> = new Set(
  (
    'ahora ahorita hoy ayer anoche ya tambien apenas luego despues entonces nomas solo pero cuando aqui alla ella ' +
    'ellos cliente clienta cuenta deuda fiado abono adeudo efectivo tarjeta transferencia peso pesos varos lana dinero ' +
    'tarde noche rato fin siempre antes menos gracias centavos total fue fueron eran favor semana quincena mes ' +
    'lunes martes miercoles jueves viernes sabado domingo caja cajon proveedor pago resto'
  ).split(' '),
);

/** "De dar" y "a pagar" dicen qué se hace, y no quién. */
export const puedeSerNombre = (palabra = ''): boolean =>
  /^[a-z]{3,}$/.test(palabra) &&
  !esVerboDeTienda(palabra) &&
  ![NO_ES_NOMBRE, PALABRAS_VACIAS, PALABRAS_VACIAS_BUSQUEDA, NUMEROS_EN_PALABRAS].some((lista) =>
    lista.has(palabra),
  );

const LUGARES_DE_NOMBRE = [
  /\b(?:don|dona|senor|senora|sr|sra) (\w+)/g,
  // "Su hijo me trajo 200" sigue hablando de ella.
  /(?<!\bsu )\b(\w+) (?:ya )?me (?:abon|pag|dio|di|traj|liquid|deb|qued)\w*/g,
  /\b(?:a|de|para) (\w+)/g,
];

/** "Pedro me abonó 100": se habla de una persona, esté o no en la libreta. */
export function nombraAAlguien(dicho: string): boolean {
  const texto = textoParaBuscar(dicho);
  return LUGARES_DE_NOMBRE.some((lugar) =>
    [...texto.matchAll(lugar)].some(([, palabra]) => puedeSerNombre(palabra)),
  );
}

/** "La coca de 3 litros" no es la de 600; "la de 18 a 20" y "la de 18 pesos" dicen su precio. */
export function pideOtraMedida(nombre: string, dicho: string): boolean {
  const suyas = nombre.match(/\d+/g);
  const raices = textoParaBuscar(nombre)
    .split(' ')
    .filter((palabra) => /^[a-z]{3,}$/.test(palabra))
    .map((palabra) => palabra.slice(0, 4));
  const dichas = [
    ...textoParaBuscar(dicho).matchAll(/\b([a-z]{3,}) de (\d+)(?!\d| ?(?:a \d|pesos?|varos))/g),
  ];
  return (
    suyas !== null &&
    dichas.some(
      ([, palabra = '', medida = '']) =>
        raices.some((raiz) => palabra.startsWith(raiz)) && !suyas.includes(medida),
    )
  );
}
