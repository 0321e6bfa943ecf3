import { useEffect, useRef, useState } from 'react';
import { iguales } from '../../../base/iguales.ts';
import { esRegistro } from '../../../base/registro.ts';
import { tomarBorrador } from '../../../state/recuperacion/recuperado.ts';
import { anotarBorrador, type TareaPedible } from '../../../state/recuperacion/registro.ts';

export interface CopiaDeCaptura {
  /** Si la página se cae, se pide esta tarea para volver a abrir la ventana. */
  tarea: TareaPedible;
  /** La copia pudo ser de otra cosa que la que ahora se abre. */
  sirve?: (guardado: object) => boolean;
}

/** Con una función, los cambios salen de lo último escrito aunque todavía no se haya dibujado. */
export type Poner<T> = (cambios: Cambios<T>) => void;
type Cambios<T> = Partial<T> | ((antes: T) => Partial<T>);

export interface LoTecleado<T> {
  /** La ventana está abierta y la persona escribió algo que no decía al abrirse. */
  hayCaptura: boolean;
  /** Lo que pone la ventana y no la persona: un paso, un error, una cifra propuesta, un código escaneado. */
  proponer: Poner<T>;
}

/**
 * Lo que se escribe en una ventana: empieza de nuevo cada vez que se abre, o que `abierta` cambia porque ya trata de otra
 * cosa. Con `copia` vuelve después de una falla; queda escrito en esta computadora, así que nunca una contraseña.
 */
export function useCaptura<T extends object>(
  abierta: boolean | string | null | undefined,
  inicial: T | (() => T),
  copia?: CopiaDeCaptura,
): [escrito: T, poner: Poner<T>, tecleado: LoTecleado<T>] {
  const vacio = (): T => (typeof inicial === 'function' ? (inicial as () => T)() : inicial);
  const [estado, setEstado] = useState(() => {
    const escrito = vacio();
    return { abierta: false as typeof abierta, escrito, propuesto: escrito };
  });
  let { escrito, propuesto } = estado;
  if (abierta !== estado.abierta) {
    // Se prepara al abrirse y no al cerrarse: mientras se va, la ventana sigue diciendo lo suyo.
    if (abierta) {
      propuesto = vacio();
      escrito = conCopia(propuesto, copia);
    }
    setEstado({ abierta, escrito, propuesto });
  }
  const open = Boolean(abierta);

  const tarea = copia?.tarea;
  useEffect(() => {
    if (open && tarea) anotarBorrador(tarea, escrito);
  }, [open, tarea, escrito]);
  useEffect(() => {
    if (open && tarea) return () => anotarBorrador(tarea);
  }, [open, tarea]);

  const poner = useRef<Poner<T>>((cambios) =>
    setEstado((antes) => ({ ...antes, escrito: aplicar(cambios, antes.escrito) })),
  );
  const proponer = useRef<Poner<T>>((cambios) =>
    setEstado((antes) => ({
      ...antes,
      escrito: aplicar(cambios, antes.escrito),
      propuesto: aplicar(cambios, antes.propuesto),
    })),
  );
  const hayCaptura = open && !diceLoMismo(escrito, propuesto);
  return [escrito, poner.current, { hayCaptura, proponer: proponer.current }];
}

const aplicar = <T extends object>(cambios: Cambios<T>, antes: T): T => ({
  ...antes,
  ...(typeof cambios === 'function' ? cambios(antes) : cambios),
});

/** Un espacio de más no es algo escrito, y un campo que se vació es uno que nunca se llenó. */
function diceLoMismo(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  const [uno, otro] = [loQueDice(a), loQueDice(b)];
  if (!tieneCampos(uno) || !tieneCampos(otro)) return iguales(uno, otro);
  return Object.keys({ ...uno, ...otro }).every((campo) => diceLoMismo(uno[campo], otro[campo]));
}
const loQueDice = (valor: unknown): unknown =>
  (typeof valor === 'string' ? valor.trim() || null : valor) ?? {};
const tieneCampos = (valor: unknown): valor is Record<string, unknown> =>
  Array.isArray(valor) || esRegistro(valor);

/** Solo vuelve lo que la ventana todavía pregunta y con la misma forma: la copia pudo escribirla otra versión. */
function conCopia<T extends object>(vacio: T, copia?: CopiaDeCaptura): T {
  const guardado = copia && tomarBorrador(copia.tarea);
  if (typeof guardado !== 'object' || guardado === null || copia?.sirve?.(guardado) === false) return vacio;
  const vuelven = Object.entries(guardado).filter(
    ([campo, valor]) => Object.hasOwn(vacio, campo) && esComo(valor, vacio[campo as keyof T]),
  );
  return { ...vacio, ...Object.fromEntries(vuelven) };
}

/**
 * Un conjunto o una fecha no se guardan como son: mejor vacío que otra cosa. Lo que empieza sin contestar no dice de qué
 * forma es su respuesta.
 */
const esComo = (guardado: unknown, vacio: unknown): boolean =>
  vacio === null || claseDe(guardado) === claseDe(vacio);
const claseDe = (valor: unknown): string => Object.prototype.toString.call(valor);
