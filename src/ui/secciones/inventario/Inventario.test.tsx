import { act, useContext } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { claveDia } from '../../../base/fechas.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { Baja } from '../../../base/tipos/existencias.ts';
import type { SolicitudA } from '../../../reglas/configuracion/solicitudes.ts';
import { TAREAS, type Tarea, type TareaDe } from '../../../reglas/configuracion/tareas.datos.ts';
import { promo } from '../../../reglas/promociones/ejemplos.prueba.ts';
import { producto } from '../../../reglas/proveedores/ejemplos.prueba.ts';
import { alumbrarAncla } from '../../../state/navegacion/anclas.ts';
import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import type { Semillas } from '../../../state/nucleo/fuente.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import {
  boton,
  dibujar,
  escanear,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../componentes/pruebas/dibujar.tsx';
import { ContextoHerramientas } from '../../componentes/ventanas/ContextoHerramientas.ts';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { Inventario } from './Inventario.tsx';

const abiertos = new Map<string, Record<string, unknown>>();
// The map lives at module level, so without this a window left open by one test would count in the
// next.
beforeEach(() => abiertos.clear());

/** Cada ventana tiene sus pruebas: aquí solo importa cuál se abre y con qué. */
vi.mock('./dialogos.tsx', () => ({
  usePrecargarDialogos: () => {},
  Dialogo({ de, ...datos }: { de: string; open?: boolean; productoId?: string | null }) {
    const cadena = useContext(ContextoHerramientas);
    // The product file has no open prop: a product id is what opens it. For the others, a missing
    // open counts as open, because those windows are mounted only while they are in view.
    const abierto = de === 'FichaDeProducto' ? datos.productoId !== null : datos.open !== false;
    // Written during render, so each new render replaces the props and the tests read the latest
    // callbacks. The context goes in as well, which lets a test press the back arrow through
    // marcar.
    if (abierto) abiertos.set(de, { ...datos, cadena });
    else abiertos.delete(de);
    // The Modal is the real one, so focus and the scrim can be checked without the dialogs'
    // contents.
    return <Modal open={abierto} title={de} />;
  },
}));

vi.mock('../../../state/navegacion/anclas.ts', () => ({ alumbrarAncla: vi.fn() }));

/**
 * Arroz costs half its price and has plenty of stock. Azúcar leaves 1 out of 20 and only 3 units
 * remain, so it is both the low-margin one and the one running out. Vela has the same thin margin
 * but is discontinued, so the list must leave it out.
 */
const PRODUCTOS = [
  producto({ id: 'p1', nombre: 'Arroz', codigo: '0750000000017', precio: 20, costo: 10, stock: 50 }),
  producto({ id: 'p2', nombre: 'Azúcar', codigo: '0750000000024', precio: 20, costo: 19, stock: 3 }),
  producto({ id: 'p3', nombre: 'Vela', codigo: '0750000000031', precio: 20, costo: 19, stock: 9 }),
];
const VELA_DE_BAJA = {
  id: 'p3',
  productoId: 'p3',
  nombre: 'Vela',
  activa: true,
  salidas: [],
} as unknown as Baja;

/**
 * Without permissions it opens the plain test store; with a list, even an empty one, it opens as
 * an employee holding just those. Extra seeds override the defaults.
 */
function abrir(permisos?: string[], mas: Partial<Semillas> = {}) {
  const semillas = { productos: PRODUCTOS, bajas: [VELA_DE_BAJA], ...mas };
  const tienda = permisos ? abrirTiendaComoEmpleado(permisos, semillas) : abrirTienda(semillas);
  dibujar(
    tienda.con(
      <div className="page">
        <Inventario />
      </div>,
    ),
  );
  return tienda;
}
const pedir = (solicitud: Omit<SolicitudA<'inventario'>, 'modulo'>) =>
  act(() => pedirNavegacion({ modulo: 'inventario', ...solicitud }));
const nombres = () => textos('.inv-nombre');
const buscador = () => uno<HTMLInputElement>('.buscador-input');

test('lo que otra pantalla pide cierra lo que había y abre lo suyo, con el renglón a la vista', () => {
  abrir();
  tocar(boton('Registrar merma'));
  escribir(buscador(), 'arroz');
  pedir({ accion: 'reabastecer', productoId: 'p2' });
  expect([...abiertos.keys()]).toEqual(['Reabastecer']);
  // The box still said "arroz", which would hide Azúcar; the request has to clear that search for
  // the row to be visible.
  expect(nombres()).toContain('Azúcar');
  expect(alumbrarAncla).toHaveBeenCalledWith('producto:p2');

  pedir({ accion: 'almacen' });
  expect([...abiertos.keys()]).toEqual(['VentanaDeBajas']);
  expect(abiertos.get('VentanaDeBajas')).toMatchObject({ vistaInicial: 'almacen' });
  // A request with no action still closes whatever was open.
  pedir({});
  expect(abiertos.size).toBe(0);
  pedir({ accion: 'promo' });
  expect([...abiertos.keys()]).toEqual(['Promociones']);
});

// The cases come from TAREAS itself, so a task added to the inventory module is tested without
// touching this list.
test.each(
  Object.keys(TAREAS).filter(
    (id): id is TareaDe<'inventario'> => TAREAS[id as Tarea].modulo === 'inventario',
  ),
)('pedir «%s» abre una ventana, y solo una', (accion) => {
  abrir();
  pedir({ accion });
  expect(abiertos.size).toBe(1);
});

test('lo que se pide desde el mostrador se abre en cuanto llega la sección', () => {
  // Asked before anything is mounted: the request has to wait and be picked up by the section when
  // it first renders.
  pedirNavegacion({ modulo: 'inventario', accion: 'reabastecer', productoId: 'p1' });
  abrir();
  expect([...abiertos.keys()]).toEqual(['Reabastecer']);
});

test('sin permiso no se abre, se dice cuál falta y no se ofrece', () => {
  const { avisos } = abrir(['mermas', 'importar']);
  expect(textos('.inv-acciones button')).toEqual(['Registrar mermaF4', 'Pesar o contar', 'Ver herramientas']);
  tocar(boton('Registrar merma'));
  const { onIr } = abiertos.get('DeclararMerma') as { onIr: (accion: string, id: string) => void };
  // A refused jump from inside a window leaves that window open and only shows the notice; the
  // allowed one below replaces it.
  act(() => onIr('intercambio', 'p1'));
  expect(avisos()).toEqual(['No tienes permiso para «Dar de baja e intercambios». Pídeselo al dueño.']);
  expect([...abiertos.keys()]).toEqual(['DeclararMerma']);
  act(() => onIr('conteo', 'p1'));
  expect([...abiertos.keys()]).toEqual(['PesarOContar']);
  expect(abiertos.get('PesarOContar')).toMatchObject({ productoInicial: 'p1' });
  // Unlike the refused jump above, a navigation request without permission still closes the open
  // window, and opens nothing.
  pedir({ accion: 'nuevo' });
  expect(abiertos.size).toBe(0);
  tocar(boton('Ver herramientas'));
  expect(textos('.herr-item strong')).toEqual(['Importar de Excel', 'Exportar a Excel']);
});

test('el recordatorio de una promoción solo lleva a ellas a quien puede cambiarlas', () => {
  const deHoy = promo('1 arroz', {}, { nombre: 'Martes' });
  // It does not repeat and its only day is today, which makes today its last day whenever the test
  // runs.
  Object.assign(deHoy.cuando, { repite: 'no', dias: [claveDia(new Date())] });
  const promociones = [deHoy];
  abrir(['mermas'], { promociones });
  expect(textos('.margen-aviso')).toEqual(['«Martes» termina hoy.']);
  abrir(['promociones'], { promociones });
  tocar(boton('Ver promociones'));
  expect([...abiertos.keys()]).toEqual(['Promociones']);
});

test('una herramienta vuelve al menú con su flecha, y con la X se cierra todo', async () => {
  const tienda = abrir();
  const cerrar = (volver: boolean) => {
    const { cadena, onClose } = abiertos.get('ImportarProductos') as {
      cadena: { marcar: (volver: boolean) => void };
      onClose: () => void;
    };
    // The order matters: marcar leaves the choice in a ref and onClose reads it. Both run in one
    // act, with no render in between.
    act(() => {
      cadena.marcar(volver);
      onClose();
    });
  };
  tocar(boton('Ver herramientas'));
  boton('Importar de Excel').focus();
  tocar(boton('Importar de Excel'));
  // El menú termina de irse.
  await tienda.alDia();
  cerrar(true);
  expect(abiertos.size).toBe(0);
  // Back in the menu, the keyboard returns to the tool that was used and not to the first one.
  expect(document.activeElement).toBe(boton('Importar de Excel'));
  tocar(boton('Importar de Excel'));
  await tienda.alDia();
  cerrar(false);
  // Looks only for a scrim that is not inert, so one that is still on its way out does not count
  // as open.
  expect(document.querySelector('.scrim:not([inert])')).toBeNull();
});

test('la lista empieza por lo que se acaba, se busca con el lector y dice por qué no está algo', () => {
  const { avisos } = abrir();
  expect(nombres()).toEqual(['Azúcar', 'Arroz']);
  tocar(boton('Revisar productos'));
  expect(nombres()).toEqual(['Azúcar']);
  // A scan wins over the low-margin filter: Arroz appears although the filter was hiding it.
  escanear('0750000000017');
  expect(nombres()).toEqual(['Arroz']);
  // Vela's code is known, so the list explains why it is absent and no notice appears. The unknown
  // code further down gets both.
  escanear('0750000000031');
  expect(uno('.inv-tabla h3').textContent).toBe('Vela está dado de baja');
  expect(avisos()).toEqual([]);
  escanear('0990000000000');
  expect(uno('.inv-tabla h3').textContent).toBe('No encontré ese producto');
  expect(avisos()).toEqual(['Ese código no está dado de alta: 0990000000000']);
});

test('lo que se buscó y no está es con lo que empieza el producto nuevo', async () => {
  const tienda = abrir();
  // If the window is not open this gives two undefined values, which do not equal the empty
  // strings expected below, so a closed window cannot pass for an empty one.
  const empieza = () => {
    const { nombreInicial, codigoInicial } = abiertos.get('ProductoNuevo') ?? {};
    return [nombreInicial, codigoInicial];
  };
  escanear('0990000000000');
  tocar(boton('Producto nuevo'));
  expect(empieza()).toEqual(['', '0990000000000']);
  escribir(buscador(), 'galletas marías');
  tocar(boton('Producto nuevo'));
  expect(empieza()).toEqual(['galletas marías', '']);
  // Arroz is in the list, so the search found something and nothing is carried over to the new
  // product.
  escribir(buscador(), 'arroz');
  tocar(boton('Producto nuevo'));
  expect(empieza()).toEqual(['', '']);
  pedir({ accion: 'nuevo', buscado: 'veladora' });
  expect(empieza()).toEqual(['veladora', '']);

  // Lo que vuelve a la venta ya tiene su nombre, aunque se llegara a él por no hallarlo en la lista.
  escribir(buscador(), 'vel');
  tocar(boton('Ver herramientas'));
  tocar(boton('Dar de baja'));
  await tienda.alDia();
  const { onPonerEnVenta } = abiertos.get('VentanaDeBajas') as {
    onPonerEnVenta: (baja: Baja, hay: number) => void;
  };
  act(() => onPonerEnVenta(VELA_DE_BAJA, 9));
  expect(empieza()).toEqual(['', '']);
});

test('con lo escrito queda uno: Enter lo edita; con varios, no adivina', () => {
  abrir();
  buscador().focus();
  // "a" matches both Arroz and Azúcar, so Enter opens nothing. "azu" leaves only one, and finds it
  // without the accent.
  escribir(buscador(), 'a');
  teclear('Enter');
  expect(abiertos.size).toBe(0);
  escribir(buscador(), 'azu');
  teclear('Enter');
  expect(abiertos.get('DialogoEditarProductos')).toMatchObject({ productoInicial: 'p2' });
});

test('después de pasar un código, Enter edita ese producto, no aprieta el botón que se tocó antes', () => {
  abrir();
  boton('Registrar merma').focus();
  escanear('0750000000017');
  expect(abiertos.size).toBe(0);
  // Al cerrarse la ventana, lo escaneado sigue a la vista y Enter todavía lo edita.
  for (const _ of ['al escanearlo', 'al volver']) {
    // The focus is still on «Registrar merma», where Enter would press the button. The prevented
    // default shows that the key was taken for the scanned product instead.
    expect(teclear('Enter').defaultPrevented).toBe(true);
    expect([...abiertos.keys()]).toEqual(['DialogoEditarProductos']);
    const { productoInicial, onClose } = abiertos.get('DialogoEditarProductos')!;
    expect(productoInicial).toBe('p1');
    act(onClose as () => void);
    expect(abiertos.size).toBe(0);
  }
});

test('el producto nuevo se ve aunque el buscador dijera otra cosa', async () => {
  const tienda = abrir();
  escribir(buscador(), 'azúcar');
  tocar(boton('Producto nuevo'));
  const { onCreado } = abiertos.get('ProductoNuevo') as { onCreado: (p: Producto) => void };
  // Creates the product in the store and then calls onCreado, as the window would; it is this call
  // that has to empty the search box.
  await act(async () => {
    const nuevo = tienda.t().altaProducto(producto({ nombre: 'Mermelada', stock: 4 }));
    onCreado(nuevo!);
  });
  await tienda.alDia();
  expect(nombres()).toContain('Mermelada');
  expect(buscador().value).toBe('');
});

test('al subir el precio del último con margen bajo, la lista vuelve completa', async () => {
  const tienda = abrir();
  tocar(boton('Revisar productos'));
  // Raising the price from 20 to 40 with a cost of 19 takes the margin from 5% to 52.5%. Nothing
  // is left to review, so the filter must let go instead of showing an empty list.
  const ediciones = [{ prod: PRODUCTOS[1]!, parche: { precio: 40 }, cambios: [] }];
  tienda.t().editarProductos(ediciones, { ventana: 'Editar productos', accion: 'Precio' });
  await tienda.alDia();
  expect(nombres()).toEqual(['Azúcar', 'Arroz']);
});
