/*
 * Shows a table taken from a chat answer in a side panel, with a fixed note asking the reader to
 * check the figures elsewhere before deciding. The cells are first scanned column by column to
 * decide which columns hold figures, and that verdict is then put on header and body cells alike
 * as a data-cifra attribute. Nothing is kept between renders: the verdict is worked out again each
 * time.
 */
import type { TablaChat } from '../charla/tabla.ts';
import { PanelAlLado } from './PanelAlLado.tsx';
import './PanelTabla.css';

/** "$1,250.00", "15 %", "-3 pz". */
const esCifra = (celda: string): boolean =>
  /^[+-]?\s*\$?\s*[\d.,]+\s*(%|pz|kg|l|ml|g|m)?$/i.test(celda.trim());

/** Una columna es de cifras si lo es más de la mitad de lo que trae. */
function columnasDeCifras({ columnas, filas }: TablaChat): boolean[] {
  return columnas.map((_, i) => {
    // Rows shorter than the header count as blank, and blanks have no vote: "$10", "" and "$20"
    // are judged as two cells.
    const llenas = filas.map((fila) => fila[i] ?? '').filter((celda) => celda.trim());
    // Strictly more than half. One figure in two cells gives 2 > 2, false, and a column with
    // nothing in it gives 0 > 0, false too.
    return llenas.filter(esCifra).length * 2 > llenas.length;
  });
}

interface PropiedadesDePanelTabla {
  tabla: TablaChat;
  titulo: string;
  alCerrar: () => void;
}

/** La tabla que venía en una respuesta. Sus cifras las escribió un modelo, y se dice. */
export function PanelTabla({ tabla, titulo, alCerrar }: PropiedadesDePanelTabla) {
  const { columnas, filas, sinCabecera } = tabla;
  if (columnas.length === 0) return null;
  const deCifras = columnasDeCifras(tabla);
  // undefined makes React leave the attribute out; a plain false would be written as
  // data-cifra="false" and still match a [data-cifra] selector.
  const celda = (i: number) => ({ key: i, 'data-cifra': deCifras[i] || undefined });
  return (
    <PanelAlLado
      titulo={titulo || 'Datos'}
      cerrar="Cerrar los datos"
      onClose={alCerrar}
      entraEn={0.28}
      tapaElChat
      pie="Lo armó el asistente con los datos de tu tienda. Compruébalo en Inventario o en Reportes antes de decidir con ello."
    >
      <table className="tabla-del-chat">
        {!sinCabecera && (
          <thead>
            <tr>
              {columnas.map((columna, i) => {
                // React wants key given directly and warns when it arrives inside a spread, so it
                // is taken apart from the rest.
                const { key, ...resto } = celda(i);
                return (
                  <th key={key} scope="col" {...resto}>
                    {columna}
                  </th>
                );
              })}
            </tr>
          </thead>
        )}
        <tbody>
          {filas.map((fila, n) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: la tabla llega entera y no cambia
            <tr key={n}>
              {fila.map((texto, i) => {
                const { key, ...resto } = celda(i);
                return (
                  <td key={key} {...resto}>
                    {texto}
                  </td>
                );
              })}
            </tr>
          ))}
        </tbody>
      </table>
    </PanelAlLado>
  );
}
