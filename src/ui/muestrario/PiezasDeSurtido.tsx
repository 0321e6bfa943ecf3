/*
 * Shows two ways of capturing stock over the sample store: a restocking list for several products
 * and a form for counting waste. Both read their products from the store, so they must be drawn
 * inside its provider. What is typed stays in local state, and saving the list only closes it.
 */
import { useState } from 'react';
import { cifraPositiva } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { mermaVacia } from '../../reglas/existencias/formularioDeMerma.ts';
import { calcularCantidadMerma } from '../../reglas/existencias/mermas.ts';
import { unidadesParaMerma } from '../../reglas/existencias/unidadesDeMerma.ts';
import { MAX_SELECCION } from '../../reglas/productos/seleccion.ts';
import { cantidadDeProducto, unidadBaseProducto, unidadCorta } from '../../reglas/productos/unidades.ts';
import { ProveedorDeTienda, useStore } from '../../state/publicar/useStore.tsx';
import { Boton } from '../piezas/controles/Boton.tsx';
import { CampoDinero } from '../piezas/dinero/CampoDinero.tsx';
import { IconArrowDown } from '../piezas/iconos/iconos.ts';
import { CampoConUnidad } from '../temas/productos/CampoConUnidad.tsx';
import { ListaDeVarios } from '../temas/productos/ListaDeVarios.tsx';
import { useCapturaDeLote } from '../temas/productos/useCapturaDeLote.ts';
import { UnidadesDeMerma } from '../temas/surtido/UnidadesDeMerma.tsx';
import { TIENDA_DE_MUESTRA } from './tiendaDeMuestra.ts';

/** Lo que llega y lo que se pierde: una lista de varios productos y las maneras de contar una merma. */
export const PiezasDeSurtido = () => (
  <ProveedorDeTienda tienda={TIENDA_DE_MUESTRA}>
    <section className="card pz-panel">
      <h3>Mercancía</h3>
      <Varios />
      <Merma />
    </section>
  </ProveedorDeTienda>
);

/**
 * Same order as the celdas that filaDe returns; moving a column here means moving its cell there.
 */
const COLUMNAS = [
  { titulo: 'Hay', num: true, ancho: 76 },
  { titulo: 'Llegaron', num: true, ancho: 104 },
  { titulo: 'Costó todo', num: true, ancho: 128 },
  { titulo: 'Por pieza', num: true, ancho: 84 },
];

function Varios() {
  const productos = useStore((t) => t.productos);
  // null keeps the list closed. The list itself also receives setIds, so it can change which
  // products it holds.
  const [ids, setIds] = useState<readonly string[] | null>(null);
  // Holds the typed texts by product id: de reads a row, poner changes part of it, and escritas
  // feeds the total and hayCaptura.
  const { de, poner, escritas, reemplazar } = useCapturaDeLote({ llegaron: '', costo: '' });
  const abrir = (cuantos: number) => {
    // Empties the earlier capture before opening, because closing leaves it in place and the same
    // products would come back with old figures.
    reemplazar(new Map());
    // Takes the first products in store order, and fewer if the store has fewer than cuantos.
    setIds(productos.slice(0, cuantos).map(({ id }) => id));
  };
  const cerrar = () => setIds(null);
  // Adds the cost of each row as the price of the whole lot, not per unit. A text that gives no
  // positive figure adds 0, so costs of 120, blank and 80 total 200.
  const total = [...escritas.values()].reduce((suma, { costo }) => suma + (cifraPositiva(costo) ?? 0), 0);
  return (
    <>
      <div className="pz-fila">
        <Boton onClick={() => abrir(12)}>Lista de varios</Boton>
        <Boton onClick={() => abrir(MAX_SELECCION)}>Lista de {MAX_SELECCION}</Boton>
      </div>
      {ids && (
        <ListaDeVarios
          titulo="Reabastecer varios productos"
          sub="Un pedido: cuánto llegó y costó cada uno, y cómo se pagó todo."
          ids={ids}
          setIds={setIds}
          onCerrar={cerrar}
          onVacia={cerrar}
          columnas={COLUMNAS}
          hayCaptura={escritas.size > 0}
          total={{ nombre: 'Total del pedido', valor: formatearPesos(total) }}
          verbo="Reabastecer"
          Icono={IconArrowDown}
          sinCambio={['no le pusiste cuánto llegó', 'no les pusiste cuánto llegó']}
          noEnVarios={(p) => (p.granel ? 'Se surte uno por uno' : null)}
          onGuardar={cerrar}
          filaDe={(p) => {
            // Works from the texts as typed, so the unit cost, the warning and the row state
            // follow each keystroke without being stored.
            const { llegaron, costo } = de(p.id);
            const [cuantos, pesos] = [cifraPositiva(llegaron), cifraPositiva(costo)];
            // Needs both figures, which also avoids dividing by zero: 12 pieces for 240 pesos give
            // 20 each, while a blank in either gives null and the cell shows a dash.
            const porPieza = cuantos && pesos ? pesos / cuantos : null;
            // Strictly above the recorded cost: at 20 each, a product recorded at 18 gets the
            // notice and one recorded at 20 does not.
            const masCaro = porPieza !== null && porPieza > p.costo;
            return {
              hecho: porPieza !== null,
              problema: cuantos && !pesos ? 'Escribe cuánto costó.' : null,
              notas: masCaro ? [{ texto: 'Más caro por pieza que antes.', tono: 'warn' as const }] : [],
              celdas: [
                cantidadDeProducto(p.stock, p),
                <CampoConUnidad
                  key="llegaron"
                  corta={unidadCorta(p)}
                  entera={unidadBaseProducto(p) === 'pieza'}
                  aria-label={`Cuánto llegó de ${p.nombre}`}
                  value={llegaron}
                  onChange={(e) => poner(p.id, { llegaron: e.target.value })}
                />,
                <CampoDinero
                  key="costo"
                  aria-label={`Cuánto costó ${p.nombre}`}
                  value={costo}
                  onChange={(e) => poner(p.id, { costo: e.target.value })}
                />,
                porPieza === null ? '—' : formatearPesos(porPieza),
              ],
            };
          }}
        />
      )}
    </>
  );
}

function Merma() {
  // Prefers the first product whose first waste unit is weighed, and falls back to the first
  // product of all. With an empty store it is undefined and nothing is drawn.
  const prod = useStore((t) => t.productos.find((p) => unidadesParaMerma(p)[0]?.pesada) ?? t.productos[0]);
  // The form sends only the fields that change, and poner merges them over the previous state so
  // the others survive.
  const [c, setC] = useState(mermaVacia);
  if (!prod) return null;
  const lista = unidadesParaMerma(prod);
  // The whole stock counts as available. The same figure goes to the form and to the calculation,
  // so both work with one limit.
  const libre = prod.stock;
  return (
    <div className="pz-dos">
      <UnidadesDeMerma
        prod={prod}
        c={c}
        poner={(cambios) => setC((antes) => ({ ...antes, ...cambios }))}
        lista={lista}
        libre={libre}
        calculo={calcularCantidadMerma({ ...c, prod, libre, lista })}
      />
    </div>
  );
}
