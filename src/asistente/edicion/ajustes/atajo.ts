/*
 * Lets a shortcut key be read, changed and described with words, for one action or for all of them
 * at once. traducir turns the words into a combination such as "Ctrl+D", an empty text for no key,
 * or an error; validar looks for clashes with other actions, and aplicar saves the atajos section.
 * For the whole set, id '*', the value is not a key but one of two marks, DE_FABRICA or PROPIOS.
 */
import { normalizarTexto } from '../../../base/texto.ts';
import { ATAJOS, ATAJOS_DE_FABRICA } from '../../../reglas/configuracion/atajos.datos.ts';
import { accionDeTecla, mostrarCombo, validarAtajo } from '../../../reglas/configuracion/atajos.ts';
import type { ClavesDe } from '../campos.datos.ts';
import { normalizarDicho, pideVaciar } from '../lectura.ts';
import type { Editable, Entendido, ManejadorCampo } from '../tipos.ts';

export const TODOS_LOS_ATAJOS: Editable = { id: '*', nombre: 'Todos los atajos' };
const sonTodos = ({ id }: Editable): boolean => id === TODOS_LOS_ATAJOS.id;

/** El estado de todos juntos, que no es una tecla. */
const DE_FABRICA = '__fabrica';
const PROPIOS = '__propios';

const PALABRAS_DE_FABRICA = ['fabrica', 'original', 'como venia', 'por defecto', 'default', 'de siempre'];
const pideLaDeFabrica = (texto: string): boolean =>
  PALABRAS_DE_FABRICA.some((palabra) => normalizarDicho(texto).includes(palabra));

const MODIFICADORES_DICHOS = new Map([
  ['ctrl', 'Ctrl'],
  ['control', 'Ctrl'],
  ['alt', 'Alt'],
  ['shift', 'Shift'],
  ['mayus', 'Shift'],
  ['mayusculas', 'Shift'],
]);

/** "Control más D" es "Ctrl+D"; vacío es sin tecla. */
export function leerTecla(texto: string): Entendido<string> {
  if (pideVaciar(texto)) return '';
  const palabras = normalizarDicho(texto).split(/[\s+]+/);
  const dichos = new Set(palabras.map((palabra) => MODIFICADORES_DICHOS.get(palabra)));
  // Only F keys, "espacio" and single characters count as keys, so in "control mas d" the "mas"
  // falls out and "d" remains.
  const teclas = palabras.filter((palabra) => /^(f\d{1,2}|espacio|.)$/u.test(palabra));
  // En "control y D" la "y" solo une; en "control Y" es la tecla.
  const dicha = teclas.findLast((tecla) => tecla !== 'y') ?? teclas[0];
  if (!dicha) return { error: 'Dime la tecla: «F6», «Ctrl+D» o «ninguna» para quitarlo.' };
  const tecla = dicha === 'espacio' ? 'Espacio' : dicha.toUpperCase();
  // The modifiers come out in a fixed order however they were said: "shift control d" and "control
  // shift d" both give "Ctrl+Shift+D", so equal combinations are equal texts.
  return [...['Ctrl', 'Alt', 'Shift'].filter((modificador) => dichos.has(modificador)), tecla].join('+');
}

const tecla: ManejadorCampo<Editable, string> = {
  seccion: 'atajos',
  leer(atajo, { config: { atajos } }) {
    if (!sonTodos(atajo)) return atajos[atajo.id] ?? '';
    // An action with nothing saved counts as factory set. One saved as empty counts as changed,
    // unless its factory key is empty too.
    return ATAJOS.every(({ id, tecla: suya }) => (atajos[id] ?? suya) === suya) ? DE_FABRICA : PROPIOS;
  },
  traducir(texto: string, _, atajo) {
    const deFabrica = pideLaDeFabrica(texto);
    if (!sonTodos(atajo)) return deFabrica ? (ATAJOS_DE_FABRICA[atajo.id] ?? '') : leerTecla(texto);
    return deFabrica
      ? DE_FABRICA
      : { error: 'A todos juntos solo se les puede devolver su tecla de fábrica.' };
  },
  validar(combo, atajo, { config }) {
    if (!combo || sonTodos(atajo)) return null;
    // Finding the action itself is no clash, so repeating the key it already has is accepted. An
    // empty combination never gets here, because removing a key cannot collide.
    const otra = accionDeTecla(config.atajos, combo);
    return (
      validarAtajo(combo) ??
      (otra && otra.id !== atajo.id
        ? `${mostrarCombo(combo)} ya la usa «${otra.nombre}». Quítasela primero o elige otra.`
        : null)
    );
  },
  mostrarValor(combo) {
    if (combo === DE_FABRICA) return 'como vienen de fábrica';
    return combo === PROPIOS ? 'con tus cambios' : mostrarCombo(combo) || 'sin atajo';
  },
  dichoOk(valor, dicho) {
    if (pideVaciar(valor) || pideLaDeFabrica(valor)) return true;
    // Only what follows the last "+" is looked for, since "Ctrl" may have been said as "control".
    // Removing the spaces lets "f 6" match "F6".
    const junto = (texto: string) => normalizarTexto(texto).replaceAll(' ', '');
    return junto(dicho).includes(junto(valor.split('+').at(-1) ?? ''));
  },
  ejemplo: 'F6 · Ctrl+D · ninguna · de fábrica',
  // The full map is handed over in both cases, so changing one key carries the others along. For
  // all together combo is not looked at: traducir lets only DE_FABRICA through, and a copy keeps
  // the shared constant apart from the saved settings.
  aplicar: (tienda, atajo, combo) =>
    tienda.guardarConfig(
      'atajos',
      sonTodos(atajo) ? { ...ATAJOS_DE_FABRICA } : { ...tienda.config.atajos, [atajo.id]: combo },
    ),
};

export const DE_ATAJO: Record<ClavesDe<'atajo'>, ManejadorCampo> = {
  'atajo.tecla': tecla,
};
