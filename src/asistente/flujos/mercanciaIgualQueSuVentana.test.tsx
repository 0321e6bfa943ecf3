/*
 * Describes the same goods tasks twice, as answers to a guided flow and as taps and typing in the
 * window that does the same job, and hands them to probarIgualQueSuVentana to be compared. In a
 * Tarea, previo and contesta feed the flow, while ventana is what gets drawn and llenar works it
 * by its visible labels. Three small builders cover the tasks that come in variants; the rest are
 * written out in the table.
 */
import { ProductoNuevo } from '../../ui/compartido/productos/ProductoNuevo.tsx';
import { Reabastecer } from '../../ui/compartido/surtido/Reabastecer.tsx';
import { boton, campo, escanear, escribir, tocar, uno } from '../../ui/componentes/pruebas/dibujar.tsx';
import { LoQueMePidieron } from '../../ui/secciones/abastecimiento/pidieron/LoQueMePidieron.tsx';
import { GrupoCategorias } from '../../ui/secciones/configuracion/grupos/GrupoCategorias.tsx';
import { PesarOContar } from '../../ui/secciones/inventario/movimientos/PesarOContar.tsx';
import { DialogoEditarProductos } from '../../ui/secciones/inventario/productos/DialogoEditarProductos.tsx';
import { Promociones } from '../../ui/secciones/inventario/promociones/Promociones.tsx';
import { nada, probarIgualQueSuVentana, type Tarea } from './igualQueSuVentana.prueba.tsx';

/**
 * The two sides state the same delivery differently: the flow gets 2 packs and 6 loose pieces, the
 * window 54 pieces. They agree when a pack holds 24, since 2 × 24 + 6 = 54, and 675 for 54 pieces
 * is 12.50 each.
 */
const reabastecer = (pago: string, contesta: Record<string, unknown>, quien?: string): Tarea => ({
  flujo: 'reabastecer',
  previo: { productoId: 'refresco' },
  contesta: { empaques: '2', sueltas: '6', total: '675', precio: '19', ...contesta },
  ventana: <Reabastecer open onClose={nada} productoInicial="refresco" />,
  llenar() {
    escribir(campo('¿Cuántas piezas'), '54');
    escribir(campo('¿Cuánto costó todo'), '675');
    escribir(campo('Precio de venta'), '19');
    tocar(campo(pago));
    // The lender and due date are filled in only for the loan. The due date is typed in the window
    // alone; the answers given to the flow carry none.
    if (quien) {
      escribir(campo('¿Quién prestó?'), quien);
      escribir(campo('Fecha límite'), '2027-01-15');
    }
    tocar(boton('Reabastecer'));
  },
});

/**
 * Wraps the steps shared by new promotions around the one that varies. The product is chosen by
 * scanning, which has to come before the type of promotion.
 */
const promocion = (contesta: Record<string, unknown>, llenar: () => void): Tarea => ({
  flujo: 'promocion',
  previo: { productoId: 'refresco' },
  contesta,
  ventana: <Promociones />,
  llenar() {
    tocar(boton('Nueva promoción'));
    escanear('7500000000017');
    // Calls the function passed as a parameter, not this method: a method written in short form
    // does not put its own name in scope, so there is no recursion.
    llenar();
    tocar(boton('Hasta que la quite'));
    tocar(boton('Guardar promoción'));
  },
});

/**
 * The motivo is pressed in the window but not given to the flow, which has to settle the
 * difference from hay alone. A count of 7 is a shortage and 15 a surplus, so the recorded stock
 * lies between them.
 */
const conteo = (hay: string, motivo: string): Tarea => ({
  flujo: 'conteo',
  previo: { productoId: 'refresco', hay },
  ventana: <PesarOContar open onClose={nada} productoInicial="refresco" />,
  llenar() {
    escribir(campo('Cuánto hay de verdad'), hay);
    tocar(boton(motivo));
    tocar(boton('Guardar conteo'));
    // Saving a count takes a second tap to confirm; stopping at the first would leave the stock
    // uncorrected.
    tocar(boton('Corregir existencia'));
  },
});

const MERCANCIA: Record<string, Tarea> = {
  'llega un pedido que se paga del cajón': reabastecer('Dinero de caja', { yaPagado: true, fuente: 'caja' }),
  'llega un pedido que se queda a deber': reabastecer('Crédito de proveedor', { yaPagado: false }),
  'llega un pedido que alguien pagó': reabastecer(
    'Préstamo',
    { yaPagado: true, fuente: 'tercero', dueno: 'Don Beto' },
    'Don Beto',
  ),
  'un producto nuevo': {
    flujo: 'producto',
    previo: { nombre: 'Jabón', stock: 12, total: 100, precio: 12 },
    contesta: { categoria: 'limpieza' },
    ventana: <ProductoNuevo open onClose={nada} nombreInicial="Jabón" />,
    // 100 for 12 pieces gives 8.333… each, an uneven cost that both sides have to treat alike.
    llenar() {
      tocar(boton('Sin categoría'));
      // Picks the category by position, so it matches "limpieza" only while that one is last in
      // the list.
      tocar(uno('[role="option"]:last-child'));
      tocar(boton('Por pieza'));
      escribir(campo('¿Cuántas piezas tienes?'), '12');
      escribir(campo('Por todo'), '100');
      escribir(campo('Precio al público'), '12');
      tocar(boton('Guardar producto'));
    },
  },
  'una promoción de 3x2': promocion({ tipo: '3x2' }, () => tocar(boton('3x2'))),
  'quitar una promoción': {
    flujo: 'promocion',
    previo: { productoId: 'papas', tipo: 'quitar' },
    ventana: <Promociones />,
    // Needs no dialog, but papas must already have a promotion for the button to be there.
    llenar: () => tocar(boton('Quitar')),
  },
  'un conteo al que le falta': conteo('7', 'Merma sin registrar'),
  'un conteo al que le sobra': conteo('15', 'Sobrante sin explicar'),
  'una forma de venta': {
    flujo: 'forma',
    previo: { productoId: 'refresco', forma: 'Six', cantidad: 6, precio: 99.5 },
    ventana: <DialogoEditarProductos open onClose={nada} productoInicial="refresco" />,
    llenar() {
      tocar(boton('Agregar forma'));
      escribir(campo('Nombre de la forma'), 'Six');
      escribir(campo('Cuánto lleva'), '6');
      escribir(campo('Precio de la forma'), '99.50');
      tocar(boton('Guardar cambios'));
    },
  },
  'una categoría': {
    flujo: 'categoria',
    previo: { nombre: 'Papelería' },
    ventana: <GrupoCategorias />,
    llenar() {
      escribir(campo('Agregar una categoría'), 'Papelería');
      tocar(boton('Agregar'));
    },
  },
  'lo que pidieron y no había': {
    flujo: 'faltante',
    previo: { texto: 'Veladoras' },
    ventana: <LoQueMePidieron />,
    llenar() {
      escribir(campo('Producto que buscó el cliente'), 'Veladoras');
      tocar(boton('Anotar'));
    },
  },
  'quitar algo que pidieron': {
    flujo: 'pedido',
    previo: { solicitudId: 'servilletas' },
    ventana: <LoQueMePidieron />,
    llenar() {
      // The label names the request, so the tap cannot land on another row's button.
      tocar(uno('[aria-label="Descartar Servilletas"]'));
      tocar(boton('Sí, quitarlo'));
    },
  },
};

probarIgualQueSuVentana(MERCANCIA);
