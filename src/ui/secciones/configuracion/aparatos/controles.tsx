/*
 * Supplies the inputs of the device settings: a text field that saves on leaving, a group of
 * options, and pickers for port and speed. They take the current value and report a new one
 * through a callback, so the settings stay with the caller. Only the text field keeps state of its
 * own, a draft of what is being typed. The underlying controls work with strings, so numeric ids
 * and speeds are converted on the way in and back on the way out.
 */
import { type ComponentProps, useState } from 'react';
import type { PuertoClasificado } from '../../../../base/tipos/aparatos.ts';
import { OPCIONES_BAUDIOS } from '../../../../state/aparatos/index.ts';
import { OpcionesConNota } from '../../../componentes/controles/OpcionesConNota.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { TIPOS_DE_PUERTO } from './aparatos.datos.ts';

interface PropiedadesDeCampoTexto extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'onBlur'> {
  valor: string;
  alGuardar: (valor: string) => void;
  ancho?: number;
}

/** Se guarda al salir del campo o con Enter, no en cada letra. */
export function CampoTextoAjuste({ valor, alGuardar, ancho, ...resto }: PropiedadesDeCampoTexto) {
  const [texto, setTexto] = useState(valor);
  // Remembers which valor the draft was copied from. Null matches no string, so setting it forces
  // a fresh copy on the next render.
  const [de, setDe] = useState<string | null>(valor);
  // Setting state during render makes React render again at once, before the old text is shown. It
  // doesn't loop, because de equals valor on the second pass.
  if (de !== valor) {
    setDe(valor);
    setTexto(valor);
  }
  return (
    <input
      className="input"
      style={{ width: ancho }}
      {...resto}
      value={texto}
      onChange={({ target }) => setTexto(target.value)}
      onBlur={() => {
        // Leaving without a change saves nothing. Enter also arrives here, since it just blurs the
        // field.
        if (texto === valor) return;
        alGuardar(texto);
        // Si lo escrito no servía, los ajustes no cambian y el campo vuelve a lo que vale.
        setDe(null);
      }}
      onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.blur()}
    />
  );
}

interface PropiedadesDeOpcionesAparato<T extends string | number> {
  /** Qué se elige, para quien no ve la pantalla. */
  nombre: string;
  opciones: readonly { id: T; nombre: string; desc?: string }[];
  valor: T;
  alElegir: (id: T) => void;
  /** Tres por renglón. */
  tres?: boolean;
}

export const OpcionesAparato = <T extends string | number>({
  nombre,
  opciones,
  valor,
  alElegir,
  tres,
}: PropiedadesDeOpcionesAparato<T>) => (
  <div>
    <OpcionesConNota
      nombre={nombre}
      columnas={tres ? 3 : 2}
      opciones={opciones.map(({ id, nombre: titulo, desc }) => ({ id: String(id), titulo, nota: desc }))}
      elegida={String(valor)}
      alElegir={(id) => {
        // Looks the option up by its text to hand back the original id with its type: 0 travels as
        // '0' and returns as the number 0.
        const opcion = opciones.find((una) => String(una.id) === id);
        if (opcion) alElegir(opcion.id);
      }}
    />
  </div>
);

interface PropiedadesDePuerto {
  valor: string;
  puertos: readonly PuertoClasificado[];
  alElegir: (com: string) => void;
}

export function SelectorDePuerto({ valor, puertos, alElegir }: PropiedadesDePuerto) {
  // A label reads like "COM3 · USB · " plus the chip name, or the port name when the chip has
  // none; empty pieces are dropped. The warning about the incoming Bluetooth port wins over the
  // chip's note.
  const opciones = puertos.map(({ com, tipo, nombre, nota, chip }) => ({
    value: com,
    label: [com, TIPOS_DE_PUERTO[tipo] ?? TIPOS_DE_PUERTO.serie, chip?.nombre || nombre]
      .filter(Boolean)
      .join(' · '),
    nota: nota === 'entrante' ? 'Es el puerto de entrada del Bluetooth: usa el otro' : chip?.nota,
  }));
  // With no ports found but a saved valor, the picker stays enabled and lists that one as gone. It
  // is disabled only when both are missing.
  return (
    <Selector
      etiqueta="Puerto"
      value={valor}
      opciones={conElQueFalta(opciones, valor)}
      placeholder={opciones.length ? 'Elige el puerto…' : 'No se encontró ninguno'}
      disabled={!opciones.length && !valor}
      ancho={300}
      onChange={alElegir}
    />
  );
}

/** Lo elegido sigue en la lista aunque ya no esté conectado: así se ve qué falta. */
export const conElQueFalta = <T extends { value: string; label: string }>(
  opciones: readonly T[],
  valor: string,
): readonly (T | { value: string; label: string })[] =>
  valor && !opciones.some(({ value }) => value === valor)
    ? [{ value: valor, label: `${valor} · ya no aparece` }, ...opciones]
    : opciones;

export const SelectorDeBaudios = ({
  valor,
  alElegir,
}: {
  valor: number;
  alElegir: (baudios: number) => void;
}) => (
  <Selector
    etiqueta="Velocidad"
    value={String(valor)}
    opciones={OPCIONES_BAUDIOS.map((n) => ({ value: String(n), label: `${n} baudios` }))}
    ancho={170}
    onChange={(elegido) => alElegir(Number(elegido))}
  />
);
