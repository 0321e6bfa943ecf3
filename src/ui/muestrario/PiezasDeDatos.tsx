/*
 * Lays out the pieces that show figures: summary cards, a product table, empty states with and
 * without an action, an indicator, a level bar and a chip. Everything is fixed text written in
 * place, so nothing is calculated and the buttons do nothing when touched.
 */
import { Boton } from '../piezas/controles/Boton.tsx';
import { Ficha } from '../piezas/controles/Ficha.tsx';
import { DatoDeResumen, Kpi } from '../piezas/datos/Datos.tsx';
import { Vacio } from '../piezas/datos/Vacio.tsx';
import { Rotulo } from '../piezas/dinero/Cifra.tsx';
import { IconAlert, IconBook, IconBox, IconDrop, IconTag } from '../piezas/iconos/iconos.ts';

/**
 * Each row follows the order in which the table body unpacks it: name, note, stock, cost, price
 * and margin. The name is also the React key, so it must not repeat. The margin is written by hand
 * as a share of the price, not of the cost: 64 − 51 = 13, and 13 / 64 is about 20%; for the last
 * row, 11.50 / 42.50 is about 27%. Change a cost or a price and its margin has to be changed too.
 * as const keeps each row a tuple of six, so unpacking gives six known texts.
 */
const PRODUCTOS = [
  ['Café soluble 95 g', '7500000300112 · Abarrotes', '0 pz', '$51.00', '$64.00', '20%'],
  ['Queso fresco', 'Sin código · Lácteos', '3.2 kg', '$96.00', '$128.00', '25%'],
  [
    'Frijol negro 1 kg de la cosecha nueva de San Luis Potosí',
    '7500000123456',
    '14 pz',
    '$31.00',
    '$42.50',
    '27%',
  ],
] as const;

/**
 * The level bar gets its fill through the custom property --nivel, here 0.62. The cast is needed
 * because React's style type does not accept custom properties by default.
 */
export const PiezasDeDatos = () => (
  <>
    <div className="cuatro-datos">
      <DatoDeResumen icono={<IconBox size={18} />} titulo="Valor del inventario" valor="$48,215.30">
        Lo que te costó lo que hay
      </DatoDeResumen>
      <DatoDeResumen icono={<IconTag size={18} />} titulo="A la venta" valor="$66,940.00" tinta={3}>
        Lo que vale a precio al público
      </DatoDeResumen>
      <DatoDeResumen icono={<IconAlert size={18} />} titulo="Con stock bajo" valor="12" tono="warn" tinta={2}>
        3 agotados
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconDrop size={18} />}
        titulo="Pérdidas por merma"
        valor="$386.50"
        tono="neg"
        tinta={4}
      >
        9 registros
      </DatoDeResumen>
    </div>
    <div className="tabla-panel">
      <table className="table">
        <thead>
          <tr>
            <th>Producto</th>
            <th>Existencia</th>
            <th>Costo</th>
            <th>Precio al público</th>
            <th>Margen</th>
            <th aria-label="Acciones" />
          </tr>
        </thead>
        <tbody>
          {PRODUCTOS.map(([nombre, nota, existencia, costo, precio, margen]) => (
            <tr key={nombre}>
              <td>
                <strong>{nombre}</strong>
                <small>{nota}</small>
              </td>
              <td>{existencia}</td>
              <td>{costo}</td>
              <td>
                <Rotulo tamano="renglon">{precio}</Rotulo>
              </td>
              <td>{margen}</td>
              <td>
                <Boton tipo="renglon">Editar</Boton>
                <Boton tipo="renglon-discreto">Ver detalles</Boton>
              </td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
    <div className="pz-columnas">
      <section className="card pz-panel">
        <Vacio title="Tu venta está vacía">
          Pasa un producto con el lector o tócalo a la izquierda para agregarlo al ticket.
        </Vacio>
      </section>
      <section className="card pz-panel">
        <Vacio
          icon={<IconBook size={40} />}
          title="Tu libreta está en blanco"
          accion={<Boton tipo="principal">Agregar cliente</Boton>}
        >
          Anota a quién le fías y cuánto te debe.
        </Vacio>
      </section>
    </div>
    <div className="pz-columnas">
      <Kpi
        label="Por cobrar"
        icon={<IconBook size={18} />}
        value="$879.50"
        foot="5 clientes con saldo"
        tone="warn"
      />
      <section className="card pz-panel">
        <span className="bar" style={{ '--nivel': 0.62 } as React.CSSProperties} />
        <div className="pz-fila">
          <Ficha tono="ok">Al corriente</Ficha>
        </div>
      </section>
    </div>
  </>
);
