/*
 * Shows a strip while the shop runs on practice data, and leads to the person's own empty shop.
 * The hook supplies the state: when it returns nothing, nothing is drawn; with faltaLlave the
 * button calls escribirLlave; otherwise it calls empezar. If sePierdeAlgo answers true at the
 * moment of the tap, a confirmation comes first. A falla replaces the hint inside the strip.
 */
import { useState } from 'react';
import { useAvisoDePrueba } from '../../state/publicar/EntornoDatos.tsx';
import { Franja } from '../componentes/avisos/Franja.tsx';
import { Boton } from '../componentes/controles/Boton.tsx';
import { IconAlert } from '../componentes/iconos/iconos.ts';
import { Confirmar } from '../componentes/ventanas/Confirmar.tsx';
import { escribirLlave } from './primerArranque/usePrimerArranque.ts';

/** Recuerda que los datos son inventados y ofrece empezar con los propios. */
export function AvisoPrueba() {
  const aviso = useAvisoDePrueba();
  // Declared before the early return so that the hooks run in the same order whether or not there
  // is an aviso.
  const [preguntando, setPreguntando] = useState(false);
  if (!aviso) return null;
  const { falla, faltaLlave, preparando, sePierdeAlgo, empezar } = aviso;
  return (
    <aside className="aviso-prueba" aria-label="Entorno de prueba">
      <Franja
        icono={IconAlert}
        fuerte="Este es un entorno de prueba con datos ficticios."
        botones={
          faltaLlave ? (
            <Boton tipo="renglon" onClick={escribirLlave}>
              Escribir la llave
            </Boton>
          ) : (
            <Boton
              tipo="renglon"
              ocupado={preparando}
              textoOcupado="Preparando…"
              onClick={() => (sePierdeAlgo() ? setPreguntando(true) : empezar())}
            >
              Empezar
            </Boton>
          )
        }
      >
        {' '}
        {falla ? (
          <span role="alert" className="franja-falla">
            {falla}
          </span>
        ) : (
          'Pulsa «Empezar» para cargar tus datos en tu tienda vacía.'
        )}
      </Franja>
      <Confirmar
        open={preguntando}
        onClose={() => setPreguntando(false)}
        title="¿Empezar con tu tienda vacía?"
        verbo="Empezar"
        cancelar="Seguir practicando"
        peligro
        alConfirmar={() => {
          // The dialog closes before the work starts, which leaves the strip in view, where
          // ocupado and falla show how it goes.
          setPreguntando(false);
          void empezar();
        }}
      >
        Los productos, los clientes y las ventas que apuntaste aquí eran de práctica: no pasan a tu tienda. Lo
        que cambiaste en Configuración sí.
      </Confirmar>
    </aside>
  );
}
