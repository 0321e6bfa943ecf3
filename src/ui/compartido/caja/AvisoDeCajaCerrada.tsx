/*
 * Warns that the register is closed, with the caller's reason, and lets it be opened without
 * leaving the screen. The button first asks `dejaPasar` for the 'abrir-caja' task, and only then
 * shows the opening window, which calls the store's `abrirCaja`.
 */
import { useState } from 'react';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { useTareas } from '../tareas/useTareas.ts';
import { AperturaDeCaja } from './AperturaDeCaja.tsx';

interface Propiedades {
  /** Por qué hace falta abrirla. */
  children: string;
}

/** Hay que mover efectivo y no hay turno: se abre aquí mismo, sin perder lo escrito. */
export function AvisoDeCajaCerrada({ children }: Propiedades) {
  const cerrada = useStore((t) => !t.caja.abierta);
  const abrirCaja = useStore((t) => t.abrirCaja);
  const { dejaPasar } = useTareas();
  const [abriendo, setAbriendo] = useState(false);
  // The window sits outside the `cerrada` condition, so it isn't unmounted along with the notice
  // the moment the register opens.
  return (
    <>
      {cerrada && (
        <div className="caja-por-abrir">
          <NotaDeEfecto tono="warn">
            <strong>La caja está cerrada.</strong> {children}
          </NotaDeEfecto>
          <Boton tipo="renglon" onClick={() => dejaPasar('abrir-caja') && setAbriendo(true)}>
            Abrir caja
          </Boton>
        </div>
      )}
      <AperturaDeCaja open={abriendo} onClose={() => setAbriendo(false)} onOk={abrirCaja} />
    </>
  );
}
