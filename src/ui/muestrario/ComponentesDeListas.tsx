/*
 * Brings together the components that show many things in rows: a searchable table of 20,000
 * generated products, then panels with small tables, a menu, progress bars and touchable rows. The
 * constants are built once, when the module loads, and are read by the two components below them.
 * Only ListaDeProductos has state here; it passes one list object to both the search bar and the
 * table, so the two work on the same search, order and filter. The rest is fixed, and its actions
 * lead to a function that does nothing.
 */
import { useState } from 'react';
import { formatearPesos } from '../../base/formatos.ts';
import { Boton } from '../componentes/controles/Boton.tsx';
import { Ficha } from '../componentes/controles/Ficha.tsx';
import { Avance } from '../componentes/datos/Avance.tsx';
import { AzulejoIcono } from '../componentes/datos/Datos.tsx';
import { Iniciales } from '../componentes/datos/Iniciales.tsx';
import { Panel } from '../componentes/datos/Panel.tsx';
import { CifraDeRenglon, Renglon, Renglones } from '../componentes/datos/Renglones.tsx';
import { Vacio } from '../componentes/datos/Vacio.tsx';
import { Rotulo } from '../componentes/dinero/Cifra.tsx';
import {
  IconBox,
  IconChevronDerecha,
  IconEdit,
  IconImprimir,
  IconPlus,
  IconTrash,
} from '../componentes/iconos/iconos.ts';
import { BarraDeLista } from '../componentes/listas/BarraDeLista.tsx';
import { Menu } from '../componentes/listas/Menu.tsx';
import { type ColumnaDeTabla, Tabla } from '../componentes/listas/Tabla.tsx';
import { useLista } from '../componentes/listas/useLista.ts';
import { MesesDeMuestra } from './MesesDeMuestra.tsx';

/**
 * Shape of a generated row. The id is text because clave, the selection and llegar all work with
 * strings. Costo and precio are in pesos with decimals, as formatearPesos receives them without
 * any conversion.
 */
interface Producto {
  id: string;
  nombre: string;
  codigo: string;
  existencia: number;
  costo: number;
  precio: number;
}

/**
 * Name, cost and base price, in that order, since PRODUCTOS takes them apart by position. The as
 * const keeps each entry a tuple; without it, name and numbers would share one string-or-number
 * type and the sum for precio would not compile. Each base price is above its cost, so no
 * generated product sells at a loss.
 */
const NOMBRES = [
  ['Café soluble 95 g', 51, 64],
  ['Queso fresco', 96, 128],
  ['Frijol negro 1 kg de la cosecha nueva de San Luis Potosí', 31, 42.5],
  ['Leche entera 1 L', 22.5, 27],
  ['Galletas de vainilla', 13.8, 19.5],
] as const;

/**
 * Everything derives from the index, so the rows are identical on each load. Row 7, for example,
 * takes name 7 % 5 = 2, the beans, and becomes 'Frijol negro… · 7' with code 7500000300119, stock
 * 49 % 60 = 49 and price 42.5 + 7 × 100 = 742.5.
 */
const PRODUCTOS: readonly Producto[] = Array.from({ length: 20_000 }, (_, i) => {
  // The remainder is between 0 and 4, always a valid position, which is what lets the exclamation
  // mark rule out undefined. It holds while NOMBRES has at least one entry.
  const [nombre, costo, precio] = NOMBRES[i % NOMBRES.length]!;
  // The first five rows keep their bare names and later ones add their index, so that no two names
  // are equal. Stock runs through the 60 values from 0 to 59 before repeating, because 7 and 60
  // share no factor; it is 0 on rows 0, 60, 120 and so on.
  return {
    id: String(i),
    nombre: i < NOMBRES.length ? nombre : `${nombre} · ${i}`,
    codigo: String(7_500_000_300_112 + i),
    existencia: (i * 7) % 60,
    costo,
    precio: precio + (i % 9) * 100,
  };
});

/**
 * The position of the columns matters: the Qué se vendió table takes the first three with slice,
 * so a column inserted early would show up there too. The orden values have to match ids in
 * ORDENES. The same columns also serve the empty Personas table, where no cell is drawn.
 */
const COLUMNAS: readonly ColumnaDeTabla<Producto>[] = [
  {
    titulo: 'Producto',
    orden: 'nombre',
    celda: ({ nombre, codigo }) => (
      <>
        <strong>{nombre}</strong>
        <small>{codigo} · Abarrotes</small>
      </>
    ),
  },
  { titulo: 'Existencia', orden: 'existencia', celda: ({ existencia }) => `${existencia} pz` },
  { titulo: 'Costo', celda: ({ costo }) => formatearPesos(costo) },
  {
    titulo: 'Precio al público',
    celda: ({ precio }) => <Rotulo tamano="renglon">{formatearPesos(precio)}</Rotulo>,
  },
  {
    titulo: 'Acciones',
    sinTitulo: true,
    celda: () => (
      <>
        <Boton tipo="renglon">Editar</Boton>
        <Boton tipo="renglon-discreto">Ver detalles</Boton>
      </>
    ),
  },
];

/**
 * Each valor picks what the products are compared by: a number for stock, a string for the name.
 * The list starts on existencia with desc false, so the products with 0 pieces are the ones that
 * belong at the top.
 */
const ORDENES = [
  {
    id: 'existencia',
    label: 'Existencia',
    valor: (p: Producto) => p.existencia,
    desc: 'De mayor a menor',
    asc: 'De menor a mayor',
  },
  {
    id: 'nombre',
    label: 'Nombre',
    valor: (p: Producto) => p.nombre,
    desc: 'De la Z a la A',
    asc: 'De la A a la Z',
  },
];

/**
 * Agotados asks for exactly 0. With stock repeating every 60 rows, that lets through 334 of the
 * 20,000 products, from row 0 to row 19,980.
 */
const FILTROS = [
  { id: 'todos', label: 'Todos', pasa: () => true },
  { id: 'agotados', label: 'Agotados', pasa: (p: Producto) => p.existencia === 0 },
];

/**
 * Already sorted from the largest debt to the smallest, as the panel's note says. The table's
 * total is typed by hand: 412.50 + 236 + 128 = 776.50. A change to any debe means changing that
 * footer as well.
 */
const VENTAS = [
  { id: '1', cliente: 'Don Beto (el de la esquina)', debe: 412.5, dias: '22 días', vencido: true },
  { id: '2', cliente: 'Carmen Ríos', debe: 236, dias: '9 días', vencido: false },
  { id: '3', cliente: 'Familia Ordóñez', debe: 128, dias: '4 días', vencido: false },
];

/**
 * Drawn twice, as rows with the amount sold and as a list with the second person selected. The
 * name is the React key in both, so names must not repeat. An entry without apagado passes
 * undefined, which leaves the row on.
 */
const PERSONAS = [
  { nombre: 'Lupita Morales', nota: 'Dueño · entró hoy', vendido: '$18,402.50' },
  {
    nombre: 'María Guadalupe Hernández de la Cruz y Villaseñor',
    nota: 'Empleado · entró ayer',
    vendido: '$36,870.20',
  },
  { nombre: 'Ximena Ortiz', nota: 'Sin acceso', vendido: '$0.00', apagado: true },
];

const nada = () => undefined;

/**
 * Renders only fixed examples around ListaDeProductos. In the progress bars the fraction and its
 * detail are typed separately and have to agree by hand: 120 of 186 is about 0.64, and 12 of 60 MB
 * is 0.2. The bar with null has no known fraction, and the last one gets no alCancelar.
 */
export const ComponentesDeListas = () => (
  <>
    <ListaDeProductos />
    <div className="pz-columnas">
      <Panel
        titulo="Quién te debe"
        nota="Las cuentas de hoy, de mayor a menor."
        accion={<Boton tipo="renglon">Ver la libreta</Boton>}
      >
        <Tabla
          nombre="Quién te debe"
          sinMarco
          tamano="compacta"
          clave={({ id }) => id}
          filas={VENTAS}
          columnas={[
            { titulo: 'Cliente', celda: ({ cliente }) => cliente, pie: 'Total' },
            { titulo: 'Debe', celda: ({ debe }) => formatearPesos(debe), pie: '$776.50' },
            {
              titulo: 'Sin pagar',
              // The tone follows the vencido flag, not the number of days, which is plain text
              // here.
              celda: ({ dias, vencido }) => <Ficha tono={vencido ? 'warn' : 'ok'}>{dias}</Ficha>,
            },
          ]}
        />
      </Panel>
      <Panel
        titulo="Sin nada que mostrar"
        nota="Lo de adentro llega hasta las orillas."
        alRas
        accion={
          <Menu
            tipo="renglon"
            icono={IconPlus}
            opciones={[
              { texto: 'Editar', icono: IconEdit, tecla: 'F2', hacer: nada },
              { texto: 'Imprimir copia', icono: IconImprimir, nota: '$128.00', hacer: nada },
              { texto: 'Mover', disabled: true, hacer: nada },
              {
                titulo: 'Con cuidado',
                opciones: [{ texto: 'Quitar', icono: IconTrash, peligro: true, hacer: nada }],
              },
            ]}
          >
            Opciones
          </Menu>
        }
      >
        <Tabla
          nombre="Personas"
          sinMarco
          clave={({ id }) => id}
          filas={[]}
          columnas={COLUMNAS}
          vacio={<Vacio title="Nadie más entra a tu tienda">Crea su acceso y aquí verás lo que hace.</Vacio>}
        />
      </Panel>
    </div>
    <div className="pz-columnas">
      <Panel titulo="Un trabajo que tarda">
        <Avance nombre="Importando productos" avance={0.64} detalle="120 de 186" alCancelar={nada} />
        <Avance nombre="Preparando el reporte" avance={null} cancelando alCancelar={nada} />
        <Avance nombre="Bajando la actualización" avance={0.2} detalle="12 de 60 MB" />
      </Panel>
      <Panel titulo="Solo con título" pie={<Boton tipo="renglon-discreto">Ver todo</Boton>}>
        <p>Una tarjeta no lleva más tarjetas adentro.</p>
      </Panel>
    </div>
    <div className="pz-columnas">
      <Panel
        titulo="Personas con acceso"
        nota="Toca a alguien para ver lo que hizo."
        alRas
        accion={<Ficha tono="ok">En turno</Ficha>}
      >
        <Renglones>
          {PERSONAS.map(({ nombre, nota, vendido, apagado }) => (
            <Renglon
              key={nombre}
              antes={<Iniciales nombre={nombre} />}
              titulo={nombre}
              nota={nota}
              apagado={apagado}
              alTocar={nada}
            >
              <CifraDeRenglon nombre="Vendido">{vendido}</CifraDeRenglon>
              <IconChevronDerecha size={18} />
            </Renglon>
          ))}
        </Renglones>
      </Panel>
      <Panel alRas>
        <Renglones nombre="Proveedores" sueltos>
          {PERSONAS.map(({ nombre, nota }, i) => (
            <Renglon
              key={nombre}
              antes={<Iniciales nombre={nombre} elegido={i === 1} />}
              titulo={nombre}
              nota={nota}
              elegido={i === 1}
              alTocar={nada}
            />
          ))}
        </Renglones>
      </Panel>
      <Panel titulo="¿Por qué sale este dinero?">
        <Renglones enRecuadros>
          <Renglon
            antes={
              <AzulejoIcono>
                <IconBox size={18} />
              </AzulejoIcono>
            }
            titulo="Pago a un proveedor"
            nota="Le baja la deuda a ese proveedor."
            alTocar={nada}
          >
            <IconChevronDerecha />
          </Renglon>
          <Renglon antes={<Iniciales nombre="Lácteos del Valle" />} titulo="Lácteos del Valle" alTocar={nada}>
            <IconChevronDerecha />
          </Renglon>
        </Renglones>
      </Panel>
      <Panel titulo="Recién surtidos">
        <Renglones>
          <Renglon titulo="Tortilla de maíz" nota="+20 kg hoy · hay 18.5 kg">
            <Ficha tono="ok">Ya alcanza</Ficha>
          </Renglon>
          <Renglon titulo="Huevo blanco" nota="+10 kg ayer · hay 6 kg">
            <Ficha tono="warn">Sigue bajo</Ficha>
            <Boton tipo="renglon">Registrar entrada</Boton>
          </Renglon>
        </Renglones>
      </Panel>
      <Panel titulo="Qué se vendió" nota="86 productos · más vendidos primero" alRas>
        <Tabla
          nombre="Qué se vendió"
          sinMarco
          clave={({ id }) => id}
          filas={PRODUCTOS.slice(0, 3)}
          columnas={COLUMNAS.slice(0, 3)}
        />
      </Panel>
    </div>
    <MesesDeMuestra />
  </>
);

/**
 * The product table with its search bar. The list hook's result goes whole to BarraDeLista, while
 * its tabla part is spread into Tabla ahead of the other props, so a prop written after the spread
 * wins if both carry the same name.
 */
function ListaDeProductos() {
  // PRODUCTOS, ORDENES and FILTROS live outside the component, so the hook gets the same
  // references on each render; building the 20,000 rows in here would repeat that work every time.
  const lista = useLista(PRODUCTOS, {
    clave: ({ id }) => id,
    // Both the name and the code are offered to the search, as the placeholder promises.
    texto: ({ nombre, codigo }) => [nombre, codigo],
    ordenes: ORDENES,
    orden: { id: 'existencia', desc: false },
    filtros: FILTROS,
  });
  // Keeps the id, not the position, so the selection still points to the same product after
  // sorting or filtering. The button for llegar leaves it alone: it asks for '15003', which is the
  // milk with code 7500000315115.
  const [elegida, setElegida] = useState<string | null>(null);
  return (
    <>
      <BarraDeLista
        lista={lista}
        cuenta
        buscar="Buscar producto por nombre o código"
        placeholder="Escribe el nombre o escanea el código…"
      >
        <Boton icono={IconBox} onClick={() => lista.llegar('15003')}>
          Llegar a uno
        </Boton>
      </BarraDeLista>
      <Tabla
        {...lista.tabla}
        nombre="Productos"
        columnas={COLUMNAS}
        alto={420}
        ancla={({ id }) => `muestra:${id}`}
        elegida={elegida}
        alTocar={({ id }) => setElegida(id)}
        vacio={<Vacio title="No encontré ese producto">Revisa el nombre o el código de barras.</Vacio>}
      />
    </>
  );
}
