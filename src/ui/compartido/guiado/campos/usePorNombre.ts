import { type FocusEvent, type KeyboardEvent, useState } from 'react';
import { normalizarTexto, sinAcentos } from '../../../../base/texto.ts';

/** "beto" es "Don Beto" y "Beto (el del taller)", pero no "Roberto". */
const seLlama = (titulo: string, tecleado: string): boolean =>
  ` ${sinAcentos(titulo).replace(/[^a-z0-9]+/g, ' ')}`.includes(` ${normalizarTexto(tecleado)}`);

interface PorNombre {
  titulos: readonly string[];
  /** Ahí el espacio marca. */
  varias?: boolean;
  /** Cuáles botones son, en el mismo orden que sus títulos. */
  opciones?: string;
}

/**
 * Las opciones no traen buscador, pero quien ya sabe el nombre lo teclea: el foco va a la que se llama así. Si no es una
 * sola se queda en la lista, para que Enter no elija a otra.
 */
export function usePorNombre({ titulos, varias = false, opciones: cualesSon = '.ag-opcion' }: PorNombre) {
  const [tecleado, setTecleado] = useState('');
  const cuales = (texto: string) => titulos.flatMap((titulo, i) => (seLlama(titulo, texto) ? [i] : []));

  const alTeclear = (evento: KeyboardEvent<HTMLElement>) => {
    const { key, currentTarget: lista, target } = evento;
    if (evento.ctrlKey || evento.altKey || evento.metaKey) return;
    const opciones = lista.querySelectorAll<HTMLElement>(cualesSon);
    // Una cifra o un espacio son del nombre solo si ya se empezó.
    const sigue = tecleado ? key.length === 1 && !(varias && key === ' ') : /^\p{L}$/u.test(key);
    if (sigue || (tecleado && key === 'Backspace')) {
      const texto = sigue ? tecleado + key : tecleado.slice(0, -1);
      const [una, otra] = cuales(texto);
      setTecleado(texto);
      if (!texto) (lista.querySelector<HTMLElement>('.es-elegida') ?? opciones[0])?.focus();
      else (una !== undefined && otra === undefined ? opciones[una]! : lista).focus();
    } else if (tecleado && target === lista && key.startsWith('Arrow')) {
      opciones[cuales(tecleado)[0] ?? 0]?.focus();
      setTecleado('');
    } else if (!tecleado || target !== lista || key !== 'Enter') return;
    evento.preventDefault();
  };

  const cuantas = tecleado ? cuales(tecleado).length : 1;
  const varios = `Hay ${cuantas} con «${tecleado}»: sigue escribiendo o elige con las flechas.`;
  return {
    olvidar: () => setTecleado(''),
    /** Por qué Enter todavía no elige; null si ya se sabe cuál es. */
    duda: cuantas === 1 ? null : cuantas > 1 ? varios : `En esta lista no está «${tecleado}».`,
    lista: {
      tabIndex: -1,
      onKeyDown: alTeclear,
      onBlur: ({ currentTarget, relatedTarget }: FocusEvent<HTMLElement>) => {
        if (!currentTarget.contains(relatedTarget)) setTecleado('');
      },
    },
  };
}
