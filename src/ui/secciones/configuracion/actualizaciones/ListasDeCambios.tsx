/*
 * Draws release notes as up to two titled lists, pairing agregado with the first title and
 * corregido with the second; a missing or empty list draws nothing, not even its title.
 */
import type { NotasDeVersion } from '../../../../base/tipos/actualizaciones.ts';
import './ListasDeCambios.css';

interface PropiedadesDeListas {
  notas: NotasDeVersion;
  titulos: [agregado: string, corregido: string];
}

/** Lo que trae una versión. */
export const ListasDeCambios = ({ notas, titulos }: PropiedadesDeListas) =>
  [notas.agregado, notas.corregido].map(
    (cambios, i) =>
      cambios &&
      cambios.length > 0 && (
        <section key={titulos[i]} className="cambios">
          <h4>{titulos[i]}</h4>
          <ul>
            {cambios.map((cambio) => (
              <li key={cambio}>{cambio}</li>
            ))}
          </ul>
        </section>
      ),
  );
