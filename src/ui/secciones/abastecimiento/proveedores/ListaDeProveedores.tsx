/*
 * Draws the column of suppliers to choose from, headed by a fixed entry for everything pending. It
 * holds no selection of its own: elegida marks the current row and each tap sends a key to
 * alElegir, either a supplier id or POR_ATENDER. The list arrives already searched and filtered,
 * and hay tells an empty result apart from a shop with no suppliers.
 */
import type { ReactNode } from 'react';
import {
  type ProveedorConCuenta,
  textoDeSuCuenta,
} from '../../../../reglas/proveedores/listaDeProveedores.ts';
import { AzulejoIcono } from '../../../componentes/datos/Datos.tsx';
import { Iniciales } from '../../../componentes/datos/Iniciales.tsx';
import { Renglon, Renglones } from '../../../componentes/datos/Renglones.tsx';
import { IconList } from '../../../componentes/iconos/iconos.ts';

/** La primera entrada: lo pendiente de todos. */
export const POR_ATENDER = 'atender';

interface Propiedades {
  lista: readonly ProveedorConCuenta[];
  /** Hay proveedores, aunque la búsqueda los esconda. */
  hay: boolean;
  /**
   * Total across all suppliers, regardless of the search or filter in use.
   */
  pendientes: number;
  /**
   * A supplier id or POR_ATENDER; both share this one string, so no supplier may have 'atender' as
   * its id.
   */
  elegida: string;
  alElegir: (clave: string) => void;
  ahora: Date;
}

/**
 * The 'Por atender' row sits outside the map, so it stays reachable when the search matches
 * nobody.
 */
export const ListaDeProveedores = ({ lista, hay, pendientes, elegida, alElegir, ahora }: Propiedades) => (
  <nav className="card prov-lista" aria-label="Proveedores">
    <Renglones sueltos>
      <Renglon
        className="prov-item prov-atender"
        antes={
          <AzulejoIcono>
            <IconList />
          </AzulejoIcono>
        }
        titulo="Por atender"
        nota={pendientes > 0 ? 'Lo pendiente de todos' : 'Nada pendiente'}
        elegido={elegida === POR_ATENDER}
        alTocar={() => alElegir(POR_ATENDER)}
      >
        <Cuenta>{pendientes}</Cuenta>
      </Renglon>
      {lista.map((uno) => {
        // The id also forms the row's anchor, such as 'proveedor:pv1'. Proveedores returns that
        // same text when it lands on a supplier, so the two formats have to change together.
        const { id, nombre } = uno.proveedor;
        return (
          <Renglon
            key={id}
            className="prov-item"
            ancla={`proveedor:${id}`}
            antes={<Iniciales nombre={nombre} elegido={id === elegida} />}
            titulo={nombre}
            nota={
              <span data-juicio={uno.vencido > 0 ? 'neg' : undefined}>{textoDeSuCuenta(uno, ahora)}</span>
            }
            elegido={id === elegida}
            alTocar={() => alElegir(id)}
          >
            <Cuenta>{uno.atender}</Cuenta>
          </Renglon>
        );
      })}
    </Renglones>
    {lista.length === 0 && (
      <p className="abas-nada">
        {hay
          ? 'Nadie coincide. Borra la búsqueda o cambia el filtro.'
          : 'Registra a quien te surte con «Nuevo proveedor».'}
      </p>
    )}
  </nav>
);

/**
 * With 0 the expression gives false, which React does not draw, so rows with nothing pending carry
 * no badge.
 */
const Cuenta = ({ children }: { children: number }): ReactNode =>
  children > 0 && <span className="pestana-cuenta">{children}</span>;
