/*
 * Pairs guided assistant flows with the ordinary window that does the same job. Each entry gives
 * the flow's id, the data it starts from, the window to draw and a function that fills that window
 * in through its visible labels and buttons, or by scanning. The whole table goes to
 * probarIgualQueSuVentana in one call at the end.
 */
import { useStore } from '../../state/publicar/useStore.tsx';
import { boton, campo, escanear, escribir, tocar } from '../../ui/componentes/pruebas/dibujar.tsx';
import { EditarProveedor } from '../../ui/secciones/abastecimiento/proveedores/EditarProveedor.tsx';
import { DatosDelCliente } from '../../ui/secciones/fiado/DatosDelCliente.tsx';
import { DialogoEditarProductos } from '../../ui/secciones/inventario/productos/DialogoEditarProductos.tsx';
import { PuntoDeVenta } from '../../ui/secciones/pos/PuntoDeVenta.tsx';
import { nada, probarIgualQueSuVentana, type Tarea } from './igualQueSuVentana.prueba.tsx';

/**
 * A component and not a bare element in the table, because useStore is a hook and can only run
 * while something is being drawn.
 */
const ProveedorNuevo = () => (
  <EditarProveedor
    open
    proveedorId={null}
    onAlta={useStore((t) => t.altaProveedor)}
    onCreado={nada}
    onClose={nada}
  />
);

/**
 * Both sides of an entry must describe the same data: whatever previo and contesta carry, llenar
 * has to put in by hand.
 */
const LA_TIENDA: Record<string, Tarea> = {
  'un cliente de fiado': {
    flujo: 'cliente',
    previo: { nombre: 'Doña Lupe' },
    contesta: { telefono: '55 1234 5678', limite: '800' },
    ventana: <DatosDelCliente open clienteId={null} onClose={nada} />,
    llenar() {
      escribir(campo('Nombre o apodo'), 'Doña Lupe');
      escribir(campo('Teléfono'), '55 1234 5678');
      escribir(campo('Límite de fiado'), '800');
      tocar(boton('Agregar a la libreta'));
    },
  },
  'un proveedor': {
    flujo: 'proveedor',
    previo: { nombre: 'Huevos del Valle', diasCredito: 15 },
    ventana: <ProveedorNuevo />,
    llenar() {
      escribir(campo('Nombre'), 'Huevos del Valle');
      escribir(campo('Días de crédito'), '15');
      tocar(boton('Guardar proveedor'));
    },
  },
  'otro costo': {
    flujo: 'editar',
    previo: { clave: 'producto.costo', id: 'refresco', valor: '13.5' },
    ventana: <DialogoEditarProductos open onClose={nada} productoInicial="refresco" />,
    // The window gets 13.50 and the flow 13.5: the same amount, written differently.
    llenar() {
      escribir(campo('Costo'), '13.50');
      tocar(boton('Guardar cambios'));
    },
  },
  'otro límite de fiado': {
    flujo: 'editar',
    previo: { clave: 'cliente.limite', id: 'mora', valor: '900' },
    ventana: <DatosDelCliente open clienteId="mora" onClose={nada} />,
    llenar() {
      escribir(campo('Límite de fiado'), '900');
      tocar(boton('Guardar datos'));
    },
  },
  'dos refrescos al ticket': {
    flujo: 'ticket',
    previo: { productoId: 'refresco', cantidad: 2 },
    ventana: <PuntoDeVenta />,
    // Two scans of one code stand against cantidad: 2 in previo.
    llenar() {
      escanear('7500000000017');
      escanear('7500000000017');
    },
  },
};

probarIgualQueSuVentana(LA_TIENDA);
