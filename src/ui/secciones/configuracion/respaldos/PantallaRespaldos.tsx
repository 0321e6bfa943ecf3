/*
 * Shows the store's local backups and lets the owner save a new one, either on this computer or at
 * a chosen place. The list is read once on mount and read again after a local save or when the
 * restore dialog finishes, so the "latest copy" line and the restore section share the same data.
 * Both save paths share one busy flag, and their results reach the user as toasts.
 */
import { useCallback, useEffect, useState } from 'react';
import { formatearFecha, formatearHora } from '../../../../base/formatos.ts';
import type { CopiaGuardada } from '../../../../base/tipos/puente.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import {
  abrirCarpetaDeRespaldos,
  listarRespaldos,
  tiendaPorRespaldar,
} from '../../../../state/respaldo/copias.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { pesoDeCopia } from './formatos.ts';
import { RestaurarCopia } from './RestaurarCopia.tsx';
import './Respaldos.css';

/** Las copias de la tienda en esta computadora. Solo las ve el dueño, en el programa y con tienda propia. */
export function PantallaRespaldos() {
  const tiendaId = useStore(tiendaPorRespaldar);
  // A falsy id renders no backup section. The key remounts the whole section when the store id
  // changes, so the list and busy flag of one store are not carried over to another.
  return tiendaId && <Respaldos key={tiendaId} tiendaId={tiendaId} />;
}

function Respaldos({ tiendaId }: { tiendaId: string }) {
  useAterrizar('configuracion', ({ vista }) => vista === 'respaldo' && 'ajuste:Restaurar una copia');
  const { hacerRespaldo, toast } = useStore((t) => ({ hacerRespaldo: t.hacerRespaldo, toast: t.toast }));
  // Null means the list has not arrived yet, while an empty array means it arrived with no copies.
  // The subtitle shows a different text for each, so the two must stay distinct.
  const [lista, setLista] = useState<readonly CopiaGuardada[] | null>(null);
  const [guardando, setGuardando] = useState(false);
  // The void makes this return undefined, which lets useEffect take it directly without mistaking
  // a promise for a cleanup function. An answer without a list counts as no copies. Memoizing on
  // the store id keeps the effect below from running on every render.
  const refrescar = useCallback(
    () => void listarRespaldos(tiendaId).then(({ respaldos }) => setLista(respaldos ?? [])),
    [tiendaId],
  );
  useEffect(refrescar, [refrescar]);

  // Saves a copy with the default destination. The list is read again after a success, which is
  // what makes the new copy appear in the subtitle and in the restore list.
  const guardarAqui = async () => {
    setGuardando(true);
    const respuesta = await hacerRespaldo();
    setGuardando(false);
    // An empty answer ends the attempt with no toast from here; the busy flag is already released,
    // so the button works again.
    if (!respuesta) return;
    if (!respuesta.ok) {
      toast('No se pudo guardar el respaldo.', 'bad');
      return;
    }
    toast('Respaldo de hoy guardado en esta computadora.');
    refrescar();
  };
  // Same flow as the local save, but 'como' asks for a destination. The list is not refreshed
  // because it covers this computer's own copies, and the code 'Cancelado' is passed over in
  // silence since backing out is not a failure.
  const guardarFuera = async () => {
    setGuardando(true);
    const respuesta = await hacerRespaldo('como');
    setGuardando(false);
    if (!respuesta) return;
    if (respuesta.ok) toast(`Copia guardada en ${'ruta' in respuesta ? respuesta.ruta : ''}`);
    else if (respuesta.codigo !== 'Cancelado')
      toast('No se pudo guardar la copia. Revisa que la memoria tenga espacio.', 'bad');
  };

  return (
    <GrupoDeAjustes titulo="Respaldo de tu información">
      <FilaDeAjuste
        titulo="Copia en esta computadora"
        sub={ultimaCopia(lista)}
        ayuda={
          <>
            <p>
              Tu información vive en la nube. Esta copia cubre el caso de varios días sin internet: guarda en
              un archivo tu catálogo, tus clientes y sus deudas, los totales de cada día, tus cortes y las
              ventas recientes.
            </p>
            <p>
              Se conservan las últimas diez. Si la computadora se descompone, esta copia se va con ella: por
              eso existe la de abajo.
            </p>
          </>
        }
      >
        <div className="rsp-botones">
          <Boton ocupado={guardando} onClick={guardarAqui}>
            Guardar ahora
          </Boton>
          <Boton tipo="discreto" onClick={abrirCarpetaDeRespaldos}>
            Abrir la carpeta
          </Boton>
        </div>
      </FilaDeAjuste>
      <FilaDeAjuste
        titulo="Copia en una memoria USB"
        sub="Guarda una copia fuera de esta computadora. Es la que sirve si el equipo se quema o se lo roban."
      >
        <Boton ocupado={guardando} onClick={guardarFuera}>
          Guardar una copia en…
        </Boton>
      </FilaDeAjuste>
      <RestaurarCopia tiendaId={tiendaId} lista={lista} alTerminar={refrescar} />
    </GrupoDeAjustes>
  );
}

/**
 * Builds the subtitle from the first entry, so it relies on the list arriving newest first;
 * nothing here sorts it.
 */
function ultimaCopia(lista: readonly CopiaGuardada[] | null): string {
  if (!lista) return 'Consultando…';
  const [ultima] = lista;
  if (!ultima) return 'Todavía no hay ninguna. Se guarda sola una vez al día y en cada corte de caja.';
  const fecha = new Date(ultima.fecha);
  return `La última es del ${formatearFecha(fecha)} a las ${formatearHora(fecha)} (${pesoDeCopia(ultima.bytes)})`;
}
