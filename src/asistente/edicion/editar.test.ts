/*
 * Runs the edit flow from a request to the saved result, without drawing the dialog. One table
 * covers a successful change for each editable field and another the refusals, and both go through
 * the same helper, which seeds a store and signs in an owner. The remaining cases check key
 * parsing, warnings, failed saves, the change history and which questions are asked. Cloud access
 * and device registration are mocked, while session and device settings are real shared state that
 * is set again before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Acceso, Sesion } from '../../base/tipos/accesos.ts';
import type { Gasto } from '../../base/tipos/caja.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { partesOfrecidas } from '../../reglas/productos/preciosPorParte.ts';
import { llamarAcceso } from '../../state/accesos/accesosNube.ts';
import { ajustarAparato } from '../../state/aparatos/ajustes.ts';
import { iniciarSesion, terminarSesion } from '../../state/sesion/sesion.ts';
import { pedirFlujo } from '../flujos/flujo.prueba.ts';
import { leerTecla } from './ajustes/atajo.ts';
import { CAMPOS_EDITABLES, type ClaveDeCampo } from './campos.datos.ts';
import { FLUJO_EDITAR } from './editar.ts';

// Automocked: its functions return undefined until beforeEach gives llamarAcceso a successful
// answer.
vi.mock('../../state/accesos/accesosNube');
// Keeps the real module and replaces just the remembered store, so code that needs a store id
// finds one.
vi.mock('../../state/nube/recordada', async (original) => ({
  ...(await original<object>()),
  tiendaGuardada: () => 'abarrotes',
}));
// A small stateful fake: a rename has to be visible when the name is read again after saving. The
// name lives as long as the module and beforeEach does not restore it, so the row that expects
// «Caja 1» as the old name relies on no earlier test renaming the device.
vi.mock('../../state/dispositivos/dispositivosTienda', () => {
  let nombre = 'Caja 1';
  return {
    dispositivoLocal: () => ({ id: 'd', nombre }),
    registrarDispositivo: (_: string, nuevo: string) => {
      nombre = nuevo;
      return { id: 'd', nombre };
    },
  };
});

/**
 * A minimal product, cast because it does not try to fill the whole type. The defaults are used by
 * the cases below: cost 10 and price 18 are what make a cost of 18 or a wholesale price of 9 fail,
 * and the category «bebidas» is the one that gets archived.
 */
const producto = (id: string, mas: Partial<Producto> = {}) =>
  ({
    id,
    nombre: id,
    codigo: null,
    categoria: 'bebidas',
    sub: null,
    proveedorId: null,
    unidad: 'pieza',
    costo: 10,
    precio: 18,
    stock: 5,
    minimo: 3,
    ventaDiaria: 0,
    ...mas,
  }) as Producto;

const cliente = (id: string, mas: Partial<Cliente> = {}) =>
  ({
    id,
    nombre: id,
    referencia: '',
    telefono: '',
    deuda: 0,
    limite: 600,
    movimientos: [],
    ...mas,
  }) as Cliente;

/**
 * The owner who signs in by default. Being both the session and a record in the list, this access
 * also serves to check that nobody can remove their own permission.
 */
const LUZ: Acceso = {
  id: 'luz',
  nombre: 'Luz',
  rol: 'dueno',
  correo: '',
  telefono: '',
  tieneContrasena: true,
};
/**
 * Copies the owner and changes the role. Signing in as this one is how a test provokes a save that
 * the store refuses.
 */
const EVA: Acceso = { ...LUZ, id: 'eva', nombre: 'Eva', rol: 'empleado' };
/**
 * Shared base for the recurring expense and the recurring income; both start active so that
 * pausing them is a real change.
 */
const RENTA = {
  id: 'renta',
  categoria: 'Renta',
  descripcion: '',
  monto: 1,
  tipo: 'recurrente',
  activo: true,
  pausas: [],
};

/**
 * The records differ on purpose: Refresco is sold by the piece and comes in boxes of 24, while
 * Frijol is sold by weight and has no package. That lets the same field succeed on one and be
 * refused on the other.
 */
const SEMILLAS = {
  productos: [
    producto('Refresco', { codigo: '750', empaque: { nombre: 'caja', contiene: 24 } }),
    producto('Frijol', { unidad: 'kg', granel: true, costo: 30, precio: 40 }),
  ],
  clientes: [cliente('Mari', { deuda: 412 }), cliente('Beto')],
  proveedores: [
    {
      id: 'manantial',
      nombre: 'El Manantial',
      telefono: '5512345678',
      diasCredito: 8,
      diasVisita: [],
      notas: '',
    },
    { id: 'huerta', nombre: 'La Huerta', telefono: '', diasCredito: 0, diasVisita: [], notas: '' },
  ],
  accesos: [LUZ, EVA],
  gastos: [RENTA as unknown as Gasto],
  ingresos: [{ ...RENTA, id: 'recargas', descripcion: 'Recargas' } as unknown as Gasto],
  config: CONFIG_INICIAL,
};

/** Pedido por el asistente, con Luz adentro. */
function pedir(clave: string, id: string, valor: string, semillas = SEMILLAS) {
  // The three values arrive as if the assistant had already filled them in, so the flow can skip
  // the questions they answer.
  const flujo = pedirFlujo(FLUJO_EDITAR, { clave, id, valor }, { semillas });
  // The store has its own session, apart from the one iniciarSesion opens in beforeEach. Changes
  // can depend on either, which is why the failure test below alters them separately.
  flujo.computadora.cambiarSesion({ sesionId: 's', acceso: LUZ, token: null, desde: new Date() } as Sesion);
  return flujo;
}

// One test ends the session and others use the cloud mock, so both are rebuilt here to keep the
// tests independent of their order.
beforeEach(() => {
  iniciarSesion({ acceso: LUZ, modo: 'en línea', token: 'pase' });
  // mockReset drops the recorded calls as well as the answer, so a later «not called» check counts
  // from zero; the successful answer then has to be set again.
  vi.mocked(llamarAcceso).mockReset().mockResolvedValue({ ok: true });
  // Printer and drawer are connected but do not act on a sale, so that the two rows switching them
  // on start from «No».
  ajustarAparato('ticketera', { activa: true, conexion: 'red', host: '10.0.0.5', alCobrar: false });
  ajustarAparato('cajon', { activo: true, via: 'ticketera', alCobrar: false });
});

/**
 * Each row holds the key, the record id, the value as a person would say it, and «before a after»
 * as the reply words it. General settings leave the id empty. The rows also fix how numbers are
 * read: «12,50» is twelve and a half, while «1,500» is fifteen hundred.
 */
const SE_GUARDA: readonly (readonly [ClaveDeCampo, string, string, string])[] = [
  ['producto.nombre', 'Refresco', 'Refresco de cola', 'Refresco a Refresco de cola'],
  ['producto.costo', 'Refresco', '12,50', '$10.00 a $12.50'],
  ['producto.categoria', 'Refresco', 'abarrotes', 'Bebidas a Abarrotes'],
  ['producto.minimo', 'Refresco', '1,500', '3 a 1500'],
  ['producto.codigo', 'Refresco', '7501055310241', '750 a 7501055310241'],
  ['producto.subcategoria', 'Refresco', 'agua', 'sin subcategoría a Aguas'],
  ['producto.proveedor', 'Refresco', 'manantial', 'sin proveedor a El Manantial'],
  ['producto.mayoreo', 'Refresco', 'desde 12 a 16', 'sin mayoreo a $16.00 desde 12'],
  ['producto.precio_medio', 'Frijol', '22', 'la cuenta exacta del kilo a $22.00'],
  ['producto.precio_cuarto', 'Frijol', '11', 'la cuenta exacta del kilo a $11.00'],
  ['producto.piezas_por_empaque', 'Refresco', '12', '24 a 12'],
  ['producto.venta_diaria', 'Refresco', '4', '0 a 4'],
  ['producto.se_pesa', 'Frijol', 'si', 'No a Sí'],
  ['producto.acceso_rapido', 'Refresco', 'si', 'No a Sí'],
  ['cliente.nombre', 'Mari', 'Doña Mari', 'Mari a Doña Mari'],
  ['cliente.telefono', 'Mari', '+52 55 1234 5678', 'sin teléfono a 55 1234 5678'],
  ['cliente.correo', 'Mari', 'Mari@correo.mx', 'sin correo a mari@correo.mx'],
  ['cliente.referencia', 'Mari', 'la de la esquina', 'sin dato a la de la esquina'],
  ['cliente.paga_el', 'Mari', '2026-12-30', 'sin dato a 2026-12-30'],
  ['cliente.limite', 'Mari', '400', '$600.00 a $400.00'],
  ['proveedor.nombre', 'manantial', 'Manantial', 'El Manantial a Manantial'],
  ['proveedor.telefono', 'manantial', 'quítaselo', '55 1234 5678 a sin teléfono'],
  ['proveedor.correo', 'manantial', 'ventas@agua.mx', 'sin correo a ventas@agua.mx'],
  ['proveedor.dias_credito', 'manantial', '15 días', '8 a 15'],
  ['proveedor.dias_visita', 'manantial', 'martes y viernes', 'sin días de visita a los martes y viernes'],
  ['proveedor.notas', 'manantial', 'Trae hielo', 'sin notas a Trae hielo'],
  ['categoria.nombre', 'bebidas', 'Refrescos', 'Bebidas a Refrescos'],
  ['categoria.estado', 'bebidas', 'ya no la quiero', 'Activa a Archivada'],
  ['empleado.nombre', 'eva', 'Eva Ruiz', 'Eva a Eva Ruiz'],
  ['empleado.telefono', 'eva', '5512345678', 'sin teléfono a 55 1234 5678'],
  ['empleado.correo', 'eva', 'eva@correo.mx', 'sin correo a eva@correo.mx'],
  ['empleado.permiso', 'eva', 'jefe', 'Empleado a Dueño'],
  ['empleado.estado', 'eva', 'sin acceso', 'Con acceso a Sin acceso'],
  ['atajo.tecla', 'ir-pos', 'shift control f6', '1 a Ctrl + Shift + F6'],
  ['gasto.estado', 'renta', 'páusalo', 'Activo a Pausado'],
  ['ingreso.estado', 'recargas', 'desactivar', 'Activo a Pausado'],
  ['tienda.negocio', '', 'Abarrotes Luz', 'Mi tienda a Abarrotes Luz'],
  ['tienda.encargado', '', 'Luz', 'Encargado a Luz'],
  ['tienda.telefono', '', '5512345678', 'sin teléfono a 55 1234 5678'],
  ['tienda.margen_objetivo', '', '35%', '30% a 35%'],
  ['tienda.limite_fiado', '', '1,500', '$300.00 a $1,500.00'],
  ['tienda.dias_tolerancia', '', '15', '21 a 15'],
  ['tienda.alerta_limite', '', '90', '80% a 90%'],
  ['tienda.semaforo_rojo', '', '4', '5 a 4'],
  // El ámbar no puede quedar por debajo del rojo.
  ['tienda.semaforo_amarillo', '', '3', '15 a 5'],
  ['tienda.dias_cobertura', '', '10', '7 a 10'],
  ['tienda.fondo_base', '', '800', '$500.00 a $800.00'],
  ['tienda.corte_ciego', '', 'actívalo', 'No a Sí'],
  ['tienda.acepta_tarjeta', '', 'no', 'Sí a No'],
  ['tienda.acepta_transferencia', '', 'quítala', 'Sí a No'],
  ['tienda.redondeo_auto', '', 'si', 'No a Sí'],
  ['tienda.redondeo_umbral', '', '40', '50 a 40'],
  ['tienda.avisar_apertura', '', 'no', 'Sí a No'],
  ['tienda.avisar_cierre', '', 'no', 'Sí a No'],
  ['tienda.correo', '', 'Luz@correo.mx', 'sin correo a luz@correo.mx'],
  ['tienda.modo_discreto', '', 'si', 'No a Sí'],
  [
    'tienda.billetes',
    '',
    'quita el de 1000 y la de 50 centavos',
    '$1000, $500, $200, $100, $50, $20, $10, $5, $2, $1, 50¢ a $500, $200, $100, $50, $20, $10, $5, $2, $1',
  ],
  ['tienda.respuestas', '', 'más largas', 'Normal a Extendida'],
  ['tienda.telemetria', '', 'no', 'Sí a No'],
  ['pantalla.animaciones', '', 'apágalas', 'Sí a No'],
  ['pantalla.vidrio', '', 'si', 'No a Sí'],
  ['pantalla.sombras', '', 'no', 'Sí a No'],
  ['pantalla.aviso_lentitud', '', 'no', 'Sí a No'],
  ['pantalla.nombre_equipo', '', 'Caja  2', 'Caja 1 a Caja 2'],
  ['pantalla.imprimir_ticket', '', 'si', 'No a Sí'],
  ['pantalla.abrir_cajon', '', 'si', 'No a Sí'],
];

it.each(SE_GUARDA)('%s de «%s», «%s»: pasa de %s', async (clave, id, valor, cambio) => {
  const flujo = pedir(clave, id, valor);
  // No pending questions and no objection: the given values must be enough to go straight to the
  // proposal.
  expect([flujo.preguntas(), flujo.objecion()]).toEqual([[], null]);
  // Splits the expected text at « a » and takes the second piece, so neither the old nor the new
  // value of a row may contain that separator.
  const [, despues] = cambio.split(' a ').map((texto) => texto.trim());
  expect(flujo.propuesta()).toContain(despues);
  // The surrounding words and the final full stop pin the whole change, so extra text after the
  // new value would fail. The old value is checked here too, which the proposal check above does
  // not do.
  expect(await flujo.hacer()).toMatchObject({
    ok: true,
    mensaje: expect.stringContaining(` pasó de ${cambio}.`),
  });
});

it('no queda ningún dato sin probar', () => {
  // Compares whole arrays, so a missing row, a repeated one or one out of order fails. A new
  // editable field needs its row in the same position.
  expect(SE_GUARDA.map(([clave]) => clave)).toEqual(CAMPOS_EDITABLES.map(({ clave }) => clave));
});

// Each row is a value that must be refused, with a fragment of the reason. Two come from the
// denominations: «25 centavos» is read as 0.25, which is not on the list and, being under 1, is
// called a coin; the last one names all eleven, so removing them would leave nothing to count.
it.each([
  ['producto.nombre', 'Refresco', 'frijol', 'Ya tienes un producto que se llama «frijol»'],
  ['producto.costo', 'Refresco', '18', 'venderlo a $18.00 sería perder'],
  ['producto.costo', 'Refresco', '1,500,001', 'no parece real'],
  ['producto.categoria', 'Refresco', 'juguetes', 'No tienes esa categoría'],
  ['producto.codigo', 'Frijol', '750', 'Ese código ya es de «Refresco»'],
  ['producto.subcategoria', 'Refresco', 'dulces', 'En Bebidas las subcategorías son: Refrescos, Aguas'],
  ['producto.mayoreo', 'Refresco', '16', 'desde cuántas piezas'],
  ['producto.mayoreo', 'Refresco', 'desde 1 a 10', 'El mayoreo va desde 2 piezas'],
  ['producto.mayoreo', 'Refresco', '9 desde 12', 'por debajo de lo que te cuesta ($10.00)'],
  ['producto.precio_medio', 'Refresco', 'la cuenta exacta', 'no se vende por kilo'],
  ['producto.precio_medio', 'Frijol', '15', 'A $15.00 venderías el medio por debajo'],
  ['producto.piezas_por_empaque', 'Frijol', '12', 'no se compra por caja ni paquete'],
  ['cliente.telefono', 'Mari', '55 1234 567', 'Falta 1 dígito.'],
  ['cliente.limite', 'Mari', '200,000', 'El límite va de $0 a $100,000.'],
  ['cliente.limite', 'Mari', '600', 'Mari: límite de crédito ya es $600.00. No hay nada que cambiar.'],
  ['proveedor.dias_credito', 'manantial', '1.5', 'van enteros'],
  ['empleado.permiso', 'luz', 'empleado', 'No te puedes quitar a ti mismo el permiso de dueño.'],
  ['empleado.estado', 'luz', 'sin acceso', 'No te puedes quitar el acceso a ti mismo.'],
  ['atajo.tecla', 'ir-pos', '3', '3 ya la usa «Inventario»'],
  ['atajo.tecla', 'ir-pos', 'ctrl r', 'recarga la ventana'],
  ['atajo.tecla', '*', 'f6', 'solo se les puede devolver su tecla de fábrica'],
  ['tienda.telefono', '', '551', 'Faltan 7 dígitos.'],
  ['tienda.margen_objetivo', '', '96', 'Eso va de 0 a 95.'],
  ['tienda.redondeo_umbral', '', '12.5', 'Los centavos van enteros'],
  ['tienda.billetes', '', '25 centavos', 'No existe la moneda de 25¢.'],
  ['tienda.billetes', '', 'quita 1000 500 200 100 50 20 10 5 2 1 y 50¢', 'al menos un billete'],
])('%s de «%s», «%s»: no se puede', (clave, id, valor, motivo) => {
  // The objection is checked before anything is saved, and by fragment, so the wording around the
  // reason can change freely.
  expect(pedir(clave, id, valor).objecion()).toContain(motivo);
});

it.each([
  ['la tecla control y', 'Ctrl+Y'],
  ['Ctrl+Y', 'Ctrl+Y'],
  ['control y shift y d', 'Ctrl+Shift+D'],
  ['espacio con control', 'Ctrl+Espacio'],
  ['ninguna', ''],
])('«%s» es la tecla «%s»', (dicho, tecla) => {
  // The order in which the keys are said does not matter: «espacio con control» still puts the
  // modifier first. «ninguna» gives an empty string, meaning no key.
  expect(leerTecla(dicho)).toBe(tecla);
});

it.each([
  [['Refresco'], 'Su producto se queda'],
  [['Refresco', 'Agua'], 'Sus 2 productos se quedan'],
])('al archivar una categoría con %j dice que %s en el inventario', (nombres, seQuedan) => {
  // The products take the default category, «bebidas», so the number of names is the number of
  // products affected, which picks the singular or the plural sentence.
  const productos = nombres.map((nombre) => producto(nombre));
  const { resumen } = pedir('categoria.estado', 'bebidas', 'archivada', { ...SEMILLAS, productos });
  expect(resumen()).toContain(`Ojo: ${seQuedan} en el inventario y en los reportes.`);
});

it('lo que la tienda no quiso guardar no se da por hecho, aunque la acción no conteste', async () => {
  const flujo = pedir('categoria.estado', 'bebidas', 'archivada');
  // The flow was prepared as the owner and the session changes before saving. The store then
  // refuses the change, and the flow has to notice it from the result and not assume success.
  flujo.computadora.cambiarSesion({ sesionId: 's', acceso: EVA, token: null, desde: new Date() } as Sesion);
  expect(await flujo.hacer()).toMatchObject({
    ok: false,
    mensaje: 'No se pudo guardar ese cambio. No se tocó nada.',
  });

  // Here the store session is still the owner's, but the cloud session is closed, so editing an
  // access fails for a different reason and with its own message.
  terminarSesion();
  expect((await pedir('empleado.nombre', 'eva', 'Eva Ruiz').hacer()).mensaje).toBe(
    'No se pudo guardar ese cambio: hace falta internet y haber entrado con tu contraseña de dueño. No se tocó nada.',
  );
  // The refusal comes before the cloud is contacted; neither attempt may leave a request behind.
  expect(llamarAcceso).not.toHaveBeenCalled();
});

it('un costo cambiado queda en el historial solo para quien puede ver costos', async () => {
  const flujo = pedir('producto.costo', 'Refresco', '12');
  await flujo.hacer();
  // Matching an array also checks its length, so exactly one line is expected. It is marked as
  // sensitive, and deshacer is null because changes made by the assistant offer no undo.
  expect(flujo.t().historialCambios[0]?.renglones).toMatchObject([
    { campo: 'costo', antes: '$10.00', despues: '$12.00', sensible: true, deshacer: null },
  ]);
});

it('el precio propio del medio kilo se ofrece en el mostrador, y lo que no se toca se queda', async () => {
  const flujo = pedir('producto.precio_medio', 'Frijol', '22');
  await flujo.hacer();
  const frijol = flujo.t().productos.find(({ id }) => id === 'Frijol')!;
  // Setting the half-kilo price offers that part alone; the quarter has no price of its own and
  // must not appear.
  expect(partesOfrecidas(frijol)).toEqual(['medio']);
  // The kilo price and the cost keep their seeded values, which shows that the save touched a
  // single field.
  expect(frijol).toMatchObject({ precio: 40, costo: 30, precioMedio: 22 });
});

it('pregunta lo que falta, y elegir otro dato olvida el valor de antes', () => {
  // No client matches «nadie», so the flow asks for the client but keeps the field and the value
  // already given.
  const faltaCual = pedir('cliente.limite', 'nadie', '300');
  expect(faltaCual.preguntas()).toEqual(['cual']);
  // Without a client there is no current value to compare, so the summary has no «Ahora» line and
  // no warning.
  expect(faltaCual.resumen()).toEqual(['Dato: Límite de crédito', 'Pasa a: $300.00']);
  faltaCual.contestar({ id: 'Mari' });
  // Once the client is known, the debt of 412 is above the new limit of 300. That adds a warning
  // but does not block the change.
  expect(faltaCual.resumen()).toEqual([
    'Cliente: Mari',
    'Dato: Límite de crédito',
    'Ahora: $600.00',
    'Pasa a: $300.00',
    'Ojo: Ya debe $412.00: con ese límite quedaría pasado.',
  ]);
  // The key looks valid but is not in the list of editable fields, so it counts as no field at all
  // and the flow starts from the first question.
  expect(pedir('producto.precio', 'Refresco', '5').preguntas()).toEqual(['dato', 'cual', 'valor']);
  // «constructor» is a name that plain objects inherit; the lookup must treat it as unknown and
  // not return something inherited.
  expect(pedir('constructor', '', '').preguntas()).toHaveLength(3);
});
