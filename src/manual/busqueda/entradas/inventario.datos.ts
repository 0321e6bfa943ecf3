/*
 * Writes the searchable entries for the inventory: adding, restocking, counting, editing and
 * retiring products, along with the tools, promotions and losses. Each row holds the words to
 * match and the steps that lead to the control. deSeccion adds the section to each row and, where
 * the row names a tarea, that task's permiso and destino. Button labels mostly come from TAREAS,
 * so renaming a task there also renames its step here, while titulo and the search words stay as
 * written.
 */
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { pasoClic, pasoHerramienta, pasoPestana, pasoSenalar } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

/**
 * First step for the tools reached through this button: baja, categorias, historial, importar and
 * exportar. Their own step comes second because the tool is looked for once the tools are open.
 */
const HERRAMIENTAS = pasoClic('inv-herramientas', 'Ver herramientas');

/**
 * For inv-baja, deSeccion reads TAREAS.baja, adds its permiso if it has one and a destino if the
 * task can be requested, then lays the row on top and sets modulo last. A permiso or destino
 * written in a row would therefore win over the task's, but a modulo would not. inv-perdidas has
 * no tarea and gets only the section. Entries may share words: "equivoque" is in both inv-editar
 * and inv-historial, and Vocabulario keeps a list of places for each word. LO_MAS_USADO names
 * inv-nuevo, inv-reabastecer and inv-merma, so those ids must change in both places.
 */
export const ENTRADAS_DE_INVENTARIO = deSeccion('inventario', [
  {
    id: 'inv-nuevo',
    tipo: 'accion',
    titulo: 'Producto nuevo',
    k: 'dar de alta agregar crear registrar articulo',
    dicho: 'meter poner subir anotar otro nuevo codigo barras registre alta articulo no tengo hay reconocido',
    pasos: [pasoClic('inv-nuevo', TAREAS.nuevo.nombre)],
    tarea: 'nuevo',
  },
  {
    id: 'inv-reabastecer',
    tipo: 'accion',
    titulo: 'Reabastecer',
    k: 'llego mercancia surtir compra pedido recibir proveedor trajo',
    dicho:
      'meter llegaron camion trajeron traje entrego entregaron entrega dejo dejaron compre central abastos anotar registrar surti me surtieron llega vino vinieron recibi',
    pasos: [pasoClic('inv-reabastecer', TAREAS.reabastecer.nombre)],
    tarea: 'reabastecer',
  },
  {
    id: 'inv-merma',
    tipo: 'accion',
    titulo: 'Registrar merma',
    k: 'declarar merma se rompio caduco se echo a perder caducado producto vencer',
    dicho:
      'rompieron quebro quebraron frasco botella tire tiro pudrio paso pasado mal estado ratones robaron robo regale comi vencio vencida se cayo cayeron hacer caducidad caducaron duro hormiga producto rompi quebre tiraron pudrieron vencieron echaron aplasto mojo',
    pasos: [pasoClic('inv-merma', TAREAS.merma.nombre)],
    tarea: 'merma',
  },
  {
    id: 'inv-conteo',
    tipo: 'accion',
    titulo: 'Pesar o contar',
    k: 'hacer conteo contar estante corregir existencia cuantos hay faltante sobrante cuadra',
    dicho:
      'hacer inventario mercancia producto revisar me quedan queda tengo no cuadra existencias mal ver coincide',
    pasos: [pasoClic('inv-conteo', TAREAS.conteo.nombre)],
    tarea: 'conteo',
  },
  {
    id: 'inv-editar',
    tipo: 'accion',
    titulo: 'Editar productos',
    k: 'cambiar precio costo nombre codigo modificar margen mayoreo subir bajar',
    dicho:
      'subio subirle bajarle aumento equivoque mal poner codigo barras corregir cambio nuevo precio subieron subirles vender pieza paquete',
    pasos: [pasoClic('inv-editar', TAREAS.editar.nombre)],
    tarea: 'editar',
  },
  {
    id: 'inv-baja',
    tipo: 'accion',
    titulo: 'Dar de baja un producto',
    k: 'ya no se vende eliminar quitar descontinuar desechar',
    dicho: 'no vendo dejar quite borre sacar repetido doble dos veces ese manejo manejamos traigo',
    pasos: [HERRAMIENTAS, pasoHerramienta('baja', TAREAS.baja.nombre)],
    tarea: 'baja',
  },
  {
    id: 'inv-almacen',
    tipo: 'sub',
    titulo: 'Lo que quedó en almacén',
    k: 'dados de baja bodega guardado poner en venta otra vez',
    dicho: 'volver vender regresar recuperar producto borrado',
    pasos: [pasoSenalar('inv-herramientas', 'Ver herramientas')],
    tarea: 'almacen',
  },
  {
    id: 'inv-categorias',
    tipo: 'accion',
    titulo: 'Categorías',
    k: 'renombrar departamentos pasillos subcategorias',
    dicho: 'acomodar ordenar tipos grupos cambiar nombre crear nueva agregar',
    pasos: [HERRAMIENTAS, pasoHerramienta('categorias', TAREAS.categorias.nombre)],
    tarea: 'categorias',
  },
  {
    id: 'inv-historial',
    tipo: 'historial',
    titulo: 'Historial de cambios',
    k: 'revertir deshacer que se cambio precios mermas conteos',
    dicho: 'quien cambio movio equivoque error regresar como estaba antes hice hizo',
    pasos: [HERRAMIENTAS, pasoHerramienta('historial', TAREAS.historial.nombre)],
    tarea: 'historial',
  },
  {
    id: 'inv-importar',
    tipo: 'accion',
    titulo: 'Importar productos de Excel',
    k: 'subir catalogo hoja cargar lista',
    dicho: 'pasar paso subo meter meto tengo mi inventario traer productos precios otro programa sistema',
    pasos: [HERRAMIENTAS, pasoHerramienta('importar', TAREAS.importar.nombre)],
    tarea: 'importar',
  },
  {
    id: 'inv-exportar',
    tipo: 'accion',
    titulo: 'Exportar el inventario a Excel',
    k: 'descargar guardar archivo lista',
    dicho: 'sacar pasar mis productos computadora contador',
    pasos: [HERRAMIENTAS, pasoHerramienta('exportar', TAREAS.exportar.nombre, 'señalar')],
    tarea: 'exportar',
  },
  {
    id: 'inv-promos',
    tipo: 'sub',
    titulo: 'Promociones',
    k: 'poner quitar oferta descuento 2x1 precio especial',
    dicho: 'dos por uno hacer barato rematar remate combo paquete mayoreo 2 1 3',
    pasos: [pasoPestana('promociones', TAREAS.promo.nombre)],
    tarea: 'promo',
  },
  {
    id: 'inv-perdidas',
    tipo: 'sub',
    titulo: 'Pérdidas por merma',
    k: 'cuanto he perdido perdida dinero perdido',
    dicho: 'cuanto perdi se tiro echado tirado',
    pasos: [pasoSenalar('inv-perdidas', 'Pérdidas por merma')],
  },
]);
