/*
 * Puts together the section on the computers where the store is open: a header with the count, the
 * list, the key and the way to add another. It owns the subscription to the computers and passes
 * the list down as it comes, so TusComputadoras tells loading, failure and empty apart.
 */
import { useEffect, useState } from 'react';
import { contarCon } from '../../../base/texto.ts';
import type { Dispositivo } from '../../../base/tipos/accesos.ts';
import { escucharDispositivos } from '../../../state/dispositivos/dispositivosTienda.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { AgregarComputadora } from './AgregarComputadora.tsx';
import { LlaveDeLaTienda } from './LlaveDeLaTienda.tsx';
import { TusComputadoras } from './TusComputadoras.tsx';
import './MasSucursales.css';

/** Las computadoras donde está abierta la tienda, y la llave con la que se abre en otra. */
export function MasSucursales() {
  const negocio = useStore((t) => t.config.identidad.negocio).trim() || 'tu tienda';
  const tiendaId = tiendaGuardada();
  /** null: no se pudo consultar; undefined: todavía no llega. */
  const [lista, setLista] = useState<Dispositivo[] | null>();
  // What escucharDispositivos returns serves as the effect's cleanup: React runs it before
  // listening to another tiendaId and when the section leaves the screen.
  useEffect(() => escucharDispositivos(tiendaId, setLista), [tiendaId]);
  // Deactivated computers also count in the total: with three listed and one of them off, the
  // header gives 3 and then 1.
  const apagadas = lista?.filter(({ desactivada }) => desactivada).length ?? 0;
  return (
    <>
      <header className="card suc2-cabeza">
        <div>
          <h2>Tus sucursales</h2>
          <p>
            Esta es la tienda principal de {negocio}: desde aquí manejas cada computadora donde está abierta.
            Todas comparten el mismo inventario, la misma caja y el mismo fiado.
          </p>
        </div>
        {lista && lista.length > 0 && (
          <span>
            <strong>{contarCon(lista.length, 'computadora')}</strong>
            {apagadas > 0 && ` · ${contarCon(apagadas, 'desactivada')}`}
          </span>
        )}
      </header>
      <div className="suc2-columnas">
        <TusComputadoras lista={lista} />
        <div className="suc2-dos">
          <LlaveDeLaTienda negocio={negocio} />
          <AgregarComputadora />
        </div>
      </div>
    </>
  );
}
