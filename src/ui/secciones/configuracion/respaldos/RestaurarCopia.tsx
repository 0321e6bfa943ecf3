/*
 * Offers two ways to pick a backup, from this computer's list or from a file, and leads both to
 * the same confirmation dialog. Either way the reading goes through one function, which puts the
 * contents in state on success or shows a message on failure. Holding contents is what hands the
 * dialog something to restore, and clearing them takes it away. The parent owns the list and is
 * told to refresh it whenever the dialog ends.
 */
import { useState } from 'react';
import type { CopiaGuardada, CopiaLeida } from '../../../../base/tipos/puente.ts';
import { type FallaDeCopia, MENSAJES_DE_RESPALDO } from '../../../../reglas/respaldo/mensajes.datos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { elegirRespaldo, leerRespaldo } from '../../../../state/respaldo/copias.ts';
import { FilaDeAjuste } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { DialogoRestaurar } from './DialogoRestaurar.tsx';
import { momentoDeCopia, pesoDeCopia } from './formatos.ts';

interface PropiedadesDeRestaurar {
  tiendaId: string;
  /**
   * Null while the parent is still loading it. The button that unfolds the list is disabled both
   * for null and for an empty list.
   */
  lista: readonly CopiaGuardada[] | null;
  /** Aunque no se haya restaurado todo, puede haber una copia más: la de antes de restaurar. */
  alTerminar: () => void;
}

/**
 * Joins the result of a reading with the failures known to this screen, so that after 'Cancelado'
 * is ruled out the code can index the message table directly.
 */
type Leida = CopiaLeida | { ok: false; codigo: FallaDeCopia };

export function RestaurarCopia({ tiendaId, lista, alTerminar }: PropiedadesDeRestaurar) {
  const toast = useStore((t) => t.toast);
  // Records only the wish to see the list. The markup also requires at least one copy, so an
  // emptied list disappears even while this is true.
  const [viendoLista, setViendoLista] = useState(false);
  const [leyendo, setLeyendo] = useState(false);
  // Contents of the copy that was read, not its name; null when there is nothing to confirm.
  const [copia, setCopia] = useState<string | null>(null);

  // Receives a promise, so the reading has already begun when this runs; that lets the file picker
  // and the listed copies share the handling. While it is pending, both buttons above and the
  // button in each row show as busy. A cancelled choice leaves everything as it was, with no
  // message.
  const leer = async (lectura: Promise<Leida>) => {
    setLeyendo(true);
    const respuesta = await lectura;
    setLeyendo(false);
    if (respuesta.ok) setCopia(respuesta.contenido);
    else if (respuesta.codigo !== 'Cancelado') toast(MENSAJES_DE_RESPALDO[respuesta.codigo], 'bad');
  };

  return (
    <>
      <FilaDeAjuste
        titulo="Restaurar una copia"
        sub="Deja tu tienda como estaba en una copia. Lo que se hizo después se pierde."
        ayuda={
          <>
            <p>
              Sirve cuando la computadora se descompuso con días sin internet, o cuando algo salió mal y
              quieres volver a como estaba ayer. Antes de restaurar verás qué trae la copia y qué hay hoy, y
              se guarda sola una copia de lo de ahora por si te arrepientes.
            </p>
            <p>
              Se hace con la caja cerrada y con internet. Los accesos de tu equipo y sus contraseñas no
              cambian.
            </p>
          </>
        }
      >
        <div className="rsp-botones">
          <Boton
            data-accion="ver-copias"
            disabled={!lista?.length}
            ocupado={leyendo}
            onClick={() => setViendoLista(!viendoLista)}
          >
            {viendoLista ? 'Ocultar las copias' : 'De esta computadora…'}
          </Boton>
          <Boton data-accion="elegir-copia" ocupado={leyendo} onClick={() => leer(elegirRespaldo())}>
            De un archivo…
          </Boton>
        </div>
      </FilaDeAjuste>
      {viendoLista && lista && lista.length > 0 && (
        <ul className="rsp-lista">
          {lista.map(({ nombre, fecha, bytes }) => (
            <li key={nombre}>
              <span>
                {momentoDeCopia(new Date(fecha))}{' '}
                <small>
                  {pesoDeCopia(bytes)}
                  {nombre.includes('antes-de-restaurar') && ' · guardada antes de una restauración'}
                </small>
              </span>
              <Boton
                tipo="renglon"
                data-accion="restaurar-esta"
                ocupado={leyendo}
                onClick={() => leer(leerRespaldo(tiendaId, nombre))}
              >
                Restaurar…
              </Boton>
            </li>
          ))}
        </ul>
      )}
      <DialogoRestaurar
        copia={copia}
        onClose={() => {
          // Closing keeps the list unfolded, so another copy can be picked straight away.
          setCopia(null);
          alTerminar();
        }}
        onHecho={() => {
          // After a completed restore the list is folded too, and the parent reads the copies
          // again.
          setCopia(null);
          setViendoLista(false);
          alTerminar();
        }}
      />
    </>
  );
}
