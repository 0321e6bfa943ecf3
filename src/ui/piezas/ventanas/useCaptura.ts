import { useEffect, useRef, useState } from 'react';
import { tomarBorrador } from '../../../state/recuperacion/recuperado.ts';
import { anotarBorrador, type TareaPedible } from '../../../state/recuperacion/registro.ts';

export interface CopiaDeCaptura {
  /** Si la página se cae, se pide esta tarea para volver a abrir la ventana. */
  tarea: TareaPedible;
  /** La copia pudo ser de otra cosa que la que ahora se abre. */
  sirve?: (guardado: object) => boolean;
}

/** Con una función, los cambios salen de lo último escrito aunque todavía no se haya dibujado. */
export type Poner<T> = (cambios: Partial<T> | ((antes: T) => Partial<T>)) => void;

/**
 * Lo que se escribe en una ventana: empieza de nuevo cada vez que se abre, o que `abierta` cambia porque ya trata de otra
 * cosa. Con `copia` vuelve después de una falla; queda escrito en esta computadora, así que nunca una contraseña.
 */
export function useCaptura<T extends object>(
  abierta: boolean | string | null | undefined,
  inicial: T | (() => T),
  copia?: CopiaDeCaptura,
): [escrito: T, poner: Poner<T>] {
  const vacio = (): T => (typeof inicial === 'function' ? (inicial as () => T)() : inicial);
  const [estado, setEstado] = useState<{ abierta: typeof abierta; escrito: T }>(() => ({
    abierta: false,
    escrito: vacio(),
  }));
  let { escrito } = estado;
  if (abierta !== estado.abierta) {
    // Se prepara al abrirse y no al cerrarse: mientras se va, la ventana sigue diciendo lo suyo.
    if (abierta) escrito = conCopia(vacio(), copia);
    setEstado({ abierta, escrito });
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
    setEstado(({ abierta: para, escrito: antes }) => ({
      abierta: para,
      escrito: { ...antes, ...(typeof cambios === 'function' ? cambios(antes) : cambios) },
    })),
  );
  return [escrito, poner.current];
}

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
