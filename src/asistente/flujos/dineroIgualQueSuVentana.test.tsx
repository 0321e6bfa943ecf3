/*
 * Lists money tasks that can be done both by a guided flow and by an ordinary window, and hands
 * them to `probarIgualQueSuVentana`. Each entry gives the flow's name, what it starts with or
 * answers later, the window to draw, and a `llenar` that works that window by hand. Both halves
 * must describe the same operation, so a changed amount, product or choice on one side needs the
 * same change on the other.
 */
import { useStore } from '../../state/publicar/useStore.tsx';
import { DialogoDevolucion } from '../../ui/compartido/devoluciones/DialogoDevolucion.tsx';
import { boton, campo, escanear, escribir, tocar, uno } from '../../ui/componentes/pruebas/dibujar.tsx';
import { EditarProveedor } from '../../ui/secciones/abastecimiento/proveedores/EditarProveedor.tsx';
import { DialogoAbono } from '../../ui/secciones/fiado/DialogoAbono.tsx';
import { DialogoPerdonarDeuda } from '../../ui/secciones/fiado/DialogoPerdonarDeuda.tsx';
import { PestanaCorte } from '../../ui/secciones/flujo-caja/corte/PestanaCorte.tsx';
import { GastosEIngresos } from '../../ui/secciones/flujo-caja/gastos/GastosEIngresos.tsx';
import {
  type VentanaDeDinero,
  VentanasDeDinero,
} from '../../ui/secciones/flujo-caja/gastos/VentanasDeDinero.tsx';
import { DeclararMerma } from '../../ui/secciones/inventario/movimientos/DeclararMerma.tsx';
import { DialogoEditarProductos } from '../../ui/secciones/inventario/productos/DialogoEditarProductos.tsx';
import { CalendarioCifrasPrevias } from '../../ui/secciones/resumen/CalendarioCifrasPrevias.tsx';
import { nada, probarIgualQueSuVentana, type Tarea } from './igualQueSuVentana.prueba.tsx';

/** La ventana del dinero que no es venta. */
const deDinero = (ventana: VentanaDeDinero) => <VentanasDeDinero ventana={ventana} ir={nada} />;

/**
 * Returns share the product, the quantity of 2 and the expired reason; only the destination and
 * what the customer gets back differ. The caller's `llenar` runs after the reason and before the
 * final button, so it should answer just those remaining questions.
 */
const devolucion = (contesta: Record<string, unknown>, llenar: () => void): Tarea => ({
  flujo: 'devolucion',
  previo: { productoId: 'refresco', cantidad: 2 },
  contesta,
  ventana: <DialogoDevolucion open onClose={nada} />,
  llenar() {
    tocar(boton('No tiene el ticket'));
    escanear('7500000000017');
    escribir(campo('¿Cuántas piezas trajo'), '2');
    tocar(boton('Estaba caducado'));
    llenar();
    tocar(boton('Registrar devolución'));
  },
});

/**
 * A component of its own because `useStore` is a hook and has to run while rendering inside the
 * store, not while this table is being built.
 */
const Abonar = () => <DialogoAbono clienteId="mora" onClose={nada} onOk={useStore(({ abonar }) => abonar)} />;

const DINERO: Record<string, Tarea> = {
  'otro precio': {
    flujo: 'precio',
    previo: { productoId: 'refresco', ajuste: -1.5 },
    ventana: <DialogoEditarProductos open onClose={nada} productoInicial="refresco" />,
    // The flow receives a change of -1.5 and the window a final price of 16.50, which agree for a
    // starting price of 18.
    llenar() {
      escribir(campo('Precio al público'), '16.50');
      tocar(boton('Guardar cambios'));
    },
  },
  'un abono': {
    flujo: 'abono',
    previo: { clienteId: 'mora', monto: 120 },
    ventana: <Abonar />,
    llenar() {
      escribir(campo('Monto recibido'), '120');
      tocar(boton('Registrar abono'));
    },
  },
  'una deuda que se pierde': {
    flujo: 'perdonar',
    previo: { clienteId: 'mora', modo: 'absorber' },
    ventana: <DialogoPerdonarDeuda clienteId="mora" onClose={nada} />,
    // Two similar buttons: the first picks how to settle the debt, the second carries it out.
    llenar() {
      tocar(boton('Absorber la pérdida'));
      tocar(boton('Absorber pérdida de'));
    },
  },
  'una deuda que paga el dueño': {
    flujo: 'perdonar',
    previo: { clienteId: 'mora', modo: 'poner' },
    ventana: <DialogoPerdonarDeuda clienteId="mora" onClose={nada} />,
    llenar() {
      tocar(boton('Yo pongo el dinero'));
      tocar(boton('y saldar'));
    },
  },
  'una merma': {
    flujo: 'merma',
    previo: { productoId: 'refresco', cantidad: 2, motivo: 'Caducado' },
    ventana: <DeclararMerma open onClose={nada} onIr={nada} />,
    llenar() {
      escanear('7500000000017');
      escribir(campo('Cantidad, en piezas'), '2');
      tocar(boton('Caducado'));
      tocar(boton('Registrar merma'));
    },
  },
  'un gasto que se repite': {
    flujo: 'gasto',
    previo: { categoria: 'Luz', monto: 250, recurrente: true },
    contesta: { metodoPago: 'transferencia', frecuencia: 'semanal' },
    ventana: deDinero('gasto'),
    // No payment method is touched here, while the flow answers 'transferencia', so the two match
    // only if the window ends up with that method by itself.
    llenar() {
      escribir(campo('Cuánto'), '250');
      tocar(boton('Luz'));
      tocar(boton('Se repite'));
      tocar(boton('Cada semana'));
      tocar(boton('Guardar gasto'));
    },
  },
  'un gasto en efectivo, de una vez': {
    flujo: 'gasto',
    previo: { categoria: 'Luz', monto: 250, recurrente: false },
    contesta: { metodoPago: 'efectivo' },
    ventana: deDinero('gasto'),
    // In this window the drawer button stands for the flow's cash answer; leaving it out would
    // record a different kind of expense.
    llenar() {
      escribir(campo('Cuánto'), '250');
      tocar(boton('Luz'));
      tocar(boton('Salió del cajón hoy'));
      tocar(boton('Guardar gasto'));
    },
  },
  'un gasto que paga el cajón': {
    flujo: 'gasto',
    previo: { categoria: 'Gas', monto: 250, recurrente: false, metodoPago: 'efectivo' },
    contesta: { fuente: 'caja' },
    ventana: deDinero('gasto-del-cajon'),
    // The window was opened for a drawer expense, so it needs no click for what the flow states as
    // cash from 'caja'.
    llenar() {
      escribir(campo('Cuánto'), '250');
      tocar(boton('Gas'));
      tocar(boton('Guardar gasto'));
    },
  },
  'un ingreso al cajón': {
    flujo: 'ingreso',
    previo: { monto: 400, recurrente: false, metodoPago: 'efectivo', alCajon: true },
    contesta: { categoria: 'Aportación del dueño' },
    ventana: deDinero('entrada'),
    llenar() {
      escribir(campo('Cuánto'), '400');
      tocar(boton('Aportación del dueño'));
      tocar(boton('Guardar ingreso'));
    },
  },
  'sacar para un gasto': {
    flujo: 'salida',
    previo: { clase: 'gasto', monto: 45, motivo: 'Bolsas' },
    ventana: deDinero('gasto-del-cajon'),
    // The same window as the previous drawer expense, compared here with the 'salida' flow.
    // 'Bolsas' is free text, so it goes in the description under 'Otro'.
    llenar() {
      escribir(campo('Cuánto'), '45');
      tocar(boton('Otro'));
      escribir(campo('Descripción'), 'Bolsas');
      tocar(boton('Guardar gasto'));
    },
  },
  'el dueño se lleva dinero': {
    flujo: 'salida',
    previo: { clase: 'retiro_dueno', monto: 500 },
    ventana: deDinero('retiro'),
    llenar() {
      escribir(campo('Cuánto'), '500');
      tocar(boton('Registrar retiro'));
    },
  },
  'un corte al que le falta': {
    flujo: 'corte_caja',
    contesta: { conteo: { 500: '1', 200: '2' }, motivo: 'Pagué el hielo', pdf: 'no' },
    ventana: <PestanaCorte />,
    // One 500 note and two 200 notes make 900. Leaving the same 900 in the drawer means nothing is
    // withdrawn, which matches the flow.
    llenar() {
      tocar(boton('Hacer corte'));
      escribir(campo('$500'), '1');
      escribir(campo('$200'), '2');
      // Paso por paso no se pregunta cuánto se retira: nada.
      tocar(boton('Monto personalizado'));
      escribir(campo('¿Cuánto se queda'), '900');
      tocar(boton('Cerrar la caja con'));
    },
  },
  'pagarle a un proveedor con dinero guardado': {
    flujo: 'pago_proveedor',
    previo: { proveedorId: 'norte', monto: 60 },
    contesta: { fuente: 'guardado' },
    ventana: deDinero('pago-proveedor'),
    // 'Nada del cajón' is the counterpart of the flow's 'guardado' answer: the 60 must not come
    // out of the drawer.
    llenar() {
      tocar(boton('Refrescos del Norte'));
      escribir(campo('Monto a pagar'), '60');
      tocar(boton('Nada del cajón'));
      tocar(boton('Registrar pago'));
    },
  },
  'devuelven algo que se tira': devolucion(
    { destino: 'merma', motivo: 'Estaba caducado', devolvioDinero: true },
    () => {
      // The refund needs two choices in the window, that money is returned and where it comes
      // from; the flow states only the first.
      tocar(boton('Es merma'));
      tocar(boton('Le devuelvo el dinero'));
      tocar(boton('Del cajón de hoy'));
    },
  ),
  'devuelven algo que se puede vender': devolucion({ destino: 'stock', devolvioDinero: false }, () => {
    tocar(boton('Vuelve al estante'));
    tocar(boton('No le devuelvo nada'));
  }),
  'cambian algo por otra cosa': devolucion(
    { destino: 'cambio', tipoCambio: 'otro', cambioProductoId: 'papas', cambioCantidad: '3' },
    () => {
      // The second scan is the product taken in exchange, 'papas' in the flow. It has to come
      // after the button that asks what the customer takes, since the first scan chose the
      // returned product.
      tocar(boton('Vuelve al estante'));
      tocar(boton('Se lo cambio por otro'));
      tocar(boton('Elegir qué se lleva'));
      escanear('7500000000024');
      escribir(campo('¿Cuántas piezas se lleva'), '3');
      tocar(boton('Al cajón de hoy'));
    },
  ),
  'borrar un gasto': {
    flujo: 'eliminar',
    previo: { que: 'gasto', id: 'renta' },
    ventana: <GastosEIngresos />,
    // The row is opened first, and then its delete button is found by the accessible name.
    llenar() {
      tocar(boton('Renta'));
      tocar(uno('[aria-label="Borrar Renta"]'));
    },
  },
  'borrar un proveedor': {
    flujo: 'eliminar',
    previo: { que: 'proveedor', id: 'sur' },
    ventana: <EditarProveedor open proveedorId="sur" onAlta={() => null} onCreado={nada} onClose={nada} />,
    // The first click asks for the deletion and the second confirms it.
    llenar() {
      tocar(boton('Eliminar'));
      tocar(boton('Sí, eliminar'));
    },
  },
  'lo que se vendió ayer sin el sistema': {
    flujo: 'dia_anterior',
    previo: { fecha: '2026-12-20', vendido: '1,500', ganancia: 400 },
    ventana: <CalendarioCifrasPrevias open onClose={nada} />,
    // No date is entered, so the calendar has to open on 20 December 2026 for both sides to match.
    // '1,500' and '1500' must read as the same amount.
    llenar() {
      escribir(campo('Lo que vendiste'), '1500');
      escribir(campo('Lo que te quedó'), '400');
      tocar(boton('Guardar día'));
    },
  },
};

// Runs last, once the whole table exists; the keys name the cases.
probarIgualQueSuVentana(DINERO);
