import { textoParaBuscar } from './textoBusqueda.ts';

/** Lo que se dice antes o en medio de un nombre y no lo distingue de otro. */
export const PALABRAS_DE_TRATO: ReadonlySet<string> = new Set([
  'don',
  'dona',
  'la',
  'el',
  'los',
  'las',
  'de',
  'del',
  'senor',
  'senora',
  'sr',
  'sra',
  'mi',
]);

const seParecen = (suya: string, buscada: string): boolean =>
  suya.startsWith(buscada) || (suya.length >= 3 && buscada.startsWith(suya));

/** El registro del que habla una persona, dicho como lo diría: "doña Mari", "la coca de 600". */
export function encontrarPorNombre<T extends { nombre: string }>(
  registros: readonly T[],
  nombre: unknown,
): { uno: T; error?: undefined } | { error: string } {
  const buscado = textoParaBuscar(nombre);
  if (!buscado) return { error: 'No me dijiste de quién.' };
  const conNombre = registros.map((registro) => ({ registro, suyo: textoParaBuscar(registro.nombre) }));
  const exactos = conNombre.filter(({ suyo }) => suyo === buscado);
  if (exactos.length === 1) return { uno: exactos[0]!.registro };

  const palabras = buscado.split(' ').filter((p) => p.length >= 2 && !PALABRAS_DE_TRATO.has(p));
  if (palabras.length === 0) return { error: `No encontré a «${nombre}».` };
  const candidatos = conNombre
    .filter(({ suyo }) => {
      const suyas = suyo.split(' ');
      return palabras.every((palabra) => suyas.some((suya) => seParecen(suya, palabra)));
    })
    .map(({ registro }) => registro);
  if (candidatos.length === 1) return { uno: candidatos[0]! };
  if (candidatos.length === 0) return { error: `No encontré a nadie que se llame «${nombre}».` };
  const algunos = candidatos.slice(0, 4).map((c) => c.nombre);
  return {
    error: `Hay ${candidatos.length} que se llaman parecido: ${algunos.join(', ')}. Dime cuál.`,
  };
}
