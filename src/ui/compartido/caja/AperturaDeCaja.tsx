/*
 * Asks how much cash the drawer starts with and hands that amount to whoever shows the window. The
 * text on screen is either what was written or the store's suggestion, and `leerApertura` turns it
 * into the amount, the reason it can't be saved yet and the quick choices. Saving goes through
 * `onOk`, and its result decides whether the window closes. If the register turns out to be
 * already open, a notice says who opened it.
 */
import { useRef } from 'react';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { leerApertura } from '../../../reglas/caja/borradorDeApertura.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { Opciones } from '../../componentes/controles/Opciones.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { useTurnoAjeno } from './useTurnoAjeno.ts';
import './Caja.css';

export interface PropiedadesDeApertura {
  open: boolean;
  onClose: () => void;
  /** Quien la muestra abre la caja con ese fondo. Si no se pudo, lo escrito se queda. */
  onOk: (fondo: Pesos) => Date | null;
}

/** Empieza un turno: con cuánto efectivo arranca el cajón. */
export function AperturaDeCaja({ open, onClose, onOk }: PropiedadesDeApertura) {
  const { caja, toast, fondoSugerido, fondoBase, loCambia } = useStore((t) => ({
    caja: t.caja,
    toast: t.toast,
    fondoSugerido: t.fondoSugerido,
    fondoBase: t.config.caja.fondoBase,
    loCambia: t.puede('configuracion'),
  }));
  // `null` means untouched and an empty string means cleared by hand, which is why the text below
  // uses `??`: with `||`, clearing the field would bring the suggestion back. With 200 suggested
  // and then 350, an untouched field shows 350, while a written 800 stays.
  const [{ escrito }, poner] = useCaptura(open, { escrito: null as string | null });
  // Puede llegar el corte de otra computadora con esta ventana abierta: cambia lo que quedó en el cajón, no lo escrito.
  const texto = escrito ?? String(fondoSugerido);
  const setTexto = (nuevo: string) => poner({ escrito: nuevo });

  // The callback does nothing unless this window is open and the register is too. This window's
  // own opening runs inside `aqui`, in `abrir`.
  const aqui = useTurnoAjeno(() => {
    if (!open || !caja.abierta) return;
    toast(`La caja ya está abierta: la abrió ${caja.empleado} con ${formatearPesos(caja.fondo)}.`, 'nota');
    onClose();
  });

  const campo = useRef<HTMLInputElement>(null);
  const { fondo, falta, sugerencias } = leerApertura(texto, { fondoBase, fondoSugerido });
  const abrir = () => {
    // Compared against `null` because 0 is a valid number that a plain truth test would reject. A
    // falsy result keeps the window open with its text.
    if (fondo !== null && aqui(() => onOk(fondo))) onClose();
  };

  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      title="Apertura de caja"
      sub="El dinero con el que arrancas para poder dar cambio."
      verbo={fondo === null ? 'Abrir caja' : `Abrir con ${formatearPesos(fondo)}`}
      sePierde={false}
      alGuardar={abrir}
      falta={falta}
      enter="termina"
    >
      <Campo
        label="Fondo inicial"
        hint={`Tu fondo de siempre es ${formatearPesos(fondoBase)} en cambio chico.${loCambia ? ' Se cambia en Configuración.' : ''}`}
      >
        <CampoDinero
          ref={campo}
          className="input-lg"
          value={texto}
          onChange={(e) => setTexto(e.target.value)}
        />
      </Campo>
      <Opciones
        nombre="Fondos de siempre"
        opciones={sugerencias}
        elegida={fondo === null ? null : String(fondo)}
        alElegir={(otro) => {
          // A chosen suggestion counts as written, so a later cut no longer replaces it.
          setTexto(otro);
          // Lo que sigue es Enter, o teclear otro.
          campo.current?.focus();
        }}
      />
      <p className="caja-pie">
        Queda registrado a qué hora abriste y quién fue. Si más tarde cierras y vuelves a abrir, se anota como
        otra caja del mismo día.
      </p>
    </VentanaDeCaptura>
  );
}
