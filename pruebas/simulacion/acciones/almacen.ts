import { evaluarConteo } from '../../../src/reglas/existencias/conteos.ts';
import { type Acciones, alguno, cuanto, pesos } from './accion.ts';

/** Los productos y lo que hay de cada uno. */
export const ALMACEN: Acciones = {
  'alta de producto': {
    peso: 2,
    hacer: (t, azar) =>
      t.altaProducto({
        nombre: `Producto ${azar.entero(1, 9999)}`,
        categoria: 'abarrotes',
        unidad: 'pieza',
        precio: pesos(azar, 60),
        costo: pesos(azar, 40),
        stock: azar.entero(0, 50),
      }),
  },
  'cambiar un precio': {
    peso: 3,
    hacer(t, azar) {
      const producto = alguno(t.productos, azar);
      if (producto) t.actualizarProducto(producto.id, { precio: pesos(azar, 60) });
    },
  },
  'editar varios productos': {
    peso: 2,
    hacer(t, azar) {
      const ediciones = t.productos.slice(0, azar.entero(1, 5)).map((prod) => {
        const precio = pesos(azar, 60);
        const cambios = [{ campo: 'Precio', antes: `$${prod.precio}`, despues: `$${precio}` }];
        return { prod, parche: { precio }, cambios };
      });
      t.editarProductos(ediciones, { ventana: 'Editar productos', accion: 'Precio' });
    },
  },
  'poner una promoción': {
    peso: 2,
    hacer(t, azar) {
      const producto = alguno(t.productos, azar);
      const valor = azar.entero(5, 40);
      if (!producto) return;
      const promo = { tipo: 'descuento', valor, vigencia: 'siempre', activa: true };
      t.configurarPromocion(producto.id, azar.numero() < 0.7 ? promo : null);
    },
  },
  mermar: {
    peso: 4,
    hacer(t, azar) {
      const producto = alguno(t.productos, azar);
      if (producto) t.registrarMerma(producto.id, cuanto(producto, azar, 2), 'Se rompió');
    },
  },
  contar: {
    peso: 4,
    hacer(t, azar) {
      const producto = alguno(t.productos, azar);
      if (producto) t.ajustarExistencia(producto.id, cuanto(producto, azar, 40));
    },
  },
  'contar varios': {
    peso: 2,
    hacer(t, azar) {
      const lista = t.productos.slice(0, azar.entero(1, 4)).map((prod) => {
        const tecleado = Math.max(0, Math.round(prod.stock) + azar.entero(-2, 2));
        return { prod, c: evaluarConteo({ prod, tecleado, motivoId: 'captura' }) };
      });
      t.registrarConteos(lista, { accion: 'Conteo' });
    },
  },
  'dar de baja': {
    peso: 3,
    hacer(t, azar) {
      const prod = alguno(t.productos, azar);
      const proveedor = alguno(t.proveedores, azar);
      const destino = alguno(['queda', 'desecho', 'devolucion'] as const, azar) ?? 'queda';
      const reserva = azar.numero() < 0.3 ? azar.entero(0, 9) : null;
      if (!prod || !proveedor) return;
      const salida =
        destino === 'queda'
          ? null
          : { tipo: destino, cantidad: 1, motivo: 'Ya no se vende', valor: prod.costo, perdida: prod.costo };
      t.registrarBaja({ items: [{ prod, salida }], destino, proveedor, ventana: 'Dar de baja', reserva });
    },
  },
  'poner en venta': {
    peso: 3,
    hacer(t, azar) {
      const baja = alguno(
        t.bajas.filter((b) => b.activa),
        azar,
      );
      if (baja) t.ponerEnVenta(baja, {}, { dif: azar.entero(0, 3) });
    },
  },
  'revertir un cambio': {
    peso: 2,
    hacer(t, azar, enSusManos) {
      const entrada = alguno(t.historialCambios.slice(0, 20), azar);
      const renglon = entrada?.renglones[0];
      const { listas = [], devolucion } = renglon?.deshacer ?? {};
      const tocados = devolucion ? [...listas, devolucion] : listas;
      if (renglon && tocados.every(enSusManos)) t.revertirCambios([renglon.id]);
    },
  },
};
