import { describe, expect, it } from 'vitest';
import { puedeVerModulo } from '../../reglas/configuracion/secciones.ts';
import { fallasDeGuion } from '../../tutoriales/pasos/guion.prueba.ts';
import { buscarEntradas } from '../busqueda/buscarEntradas.ts';
import { Indice } from '../busqueda/indice.ts';
import { entradasDelManual } from '../pantalla/entradasDelManual.ts';
import { MANUAL_COMPLETO } from './manualCompleto.ts';

const TODAS = MANUAL_COMPLETO.flatMap(({ tutoriales }) => tutoriales);

describe.each(MANUAL_COMPLETO.filter(({ tutoriales }) => tutoriales.length > 0))('$titulo', (tema) => {
  it.each(tema.tutoriales)('«$titulo» dice lo que hace', ({ pasos }) => {
    expect(fallasDeGuion(pasos)).toEqual([]);
  });
});

it('ninguna explicación se llama como otra', () => {
  for (const nombres of [TODAS.map(({ id }) => id), TODAS.map(({ titulo }) => titulo)])
    expect(nombres.filter((nombre, i) => nombres.indexOf(nombre) !== i)).toEqual([]);
});

/** Los temas a los que ya no les falta ninguna. */
const COMPLETOS: Record<string, number> = {
  inicio: 7,
  ventas: 31,
  productos: 27,
  mercancia: 16,
  promociones: 6,
  fiado: 16,
  proveedores: 13,
  caja: 14,
  gastos: 7,
  reportes: 15,
  pdf: 14,
  empleados: 9,
  configuracion: 24,
  cuenta: 5,
};

it.each(Object.entries(COMPLETOS))('el tema "%s" tiene sus %i explicaciones', (id, cuantas) => {
  expect(MANUAL_COMPLETO.find((tema) => tema.id === id)?.tutoriales).toHaveLength(cuantas);
});

it('un empleado sin permisos ve solo las de sus secciones', () => {
  const suyas = TODAS.filter(({ modulo }) => modulo === undefined || puedeVerModulo(modulo, false));
  expect([TODAS.length, suyas.length]).toEqual([204, 136]);
});

/** Como pregunta la gente, y la explicación que quería. */
const PREGUNTAS: readonly [string, string][] = [
  ['cuánto doy de cambio', 'cambio'],
  ['pago con tarjeta', 'formas-pago'],
  ['hacer un descuento', 'otro-precio'],
  ['vender con báscula', 'granel'],
  ['guardar una venta', 'espera'],
  ['atender dos clientes', 'dos-tickets'],
  ['cancelar una venta', 'quitar-producto'],
  ['no me deja vender', 'no-alcanza'],
  ['vender sin mouse', 'teclado-caja'],
  ['recibir un abono', 'abono'],
  ['me pagó una parte', 'abono-parcial'],
  ['quién me debe', 'cifras-fiado'],
  ['cobrar por whatsapp', 'recordar'],
  ['subir el límite', 'limite'],
  ['hacer el corte', 'corte'],
  ['abrir la caja', 'abrir-caja'],
  ['conté mal el dinero', 'corregir-corte'],
  ['pagar la renta', 'gasto-fijo'],
  ['cuánto gané hoy', 'neta'],
  ['qué se vende más', 'mas-vendido'],
  ['imprimir un reporte', 'pdf-comun'],
  ['cambiar de sección', 'menu'],
  ['se fue el internet', 'sin-internet'],
  ['callar la voz', 'herramienta-tutorial'],
  ['poner una contraseña', 'proteger'],
  ['agregar un cajero', 'acceso'],
  ['cuánto vendió un empleado', 'turnos-empleado'],
  ['instalar la impresora', 'ticketera'],
  ['la computadora se traba', 'lento'],
  ['cambiar el color', 'tono'],
  ['guardar una copia', 'respaldo'],
  ['cambiar el nombre del negocio', 'nombre-negocio'],
  ['me robaron la computadora', 'desactivar-compu'],
  ['perdí la llave', 'llave'],
  ['cuánto debe haber en el cajón', 'desglose'],
  ['cerrar el día', 'corte'],
  ['quitar dinero de la caja', 'sacar'],
  ['me faltó dinero', 'desglose'],
  ['cuánto dejo para mañana', 'dejar-cajon'],
  ['pagué el gas', 'gasto'],
  ['ya no pago renta', 'pausar-gasto'],
  ['gastos del mes pasado', 'gastos-periodo'],
  ['gané con recargas', 'ingreso'],
  ['qué no se vende', 'dinero-parado'],
  ['a qué hora hay más gente', 'ventas-hora'],
  ['ventas con tarjeta', 'como-pagaron'],
  ['buscar un ticket viejo', 'reimprimir'],
  ['pasar a Excel', 'excel'],
  ['reporte para el contador', 'pdf-comun'],
  ['poner una gráfica', 'taller-grafica'],
  ['hacer más grande el dibujo', 'taller-acomodar'],
  ['buscar algo', 'buscador'],
  ['quitar la tienda de ejemplo', 'demo'],
  ['qué hizo mi cajera', 'lo-que-hizo'],
  ['me voy de vacaciones', 'encargado'],
  ['cambiar mi contraseña', 'mi-cuenta'],
  ['que no vea las ganancias', 'discreto'],
  ['no imprime el ticket', 'ticketera'],
  ['cobrar con terminal', 'aceptar-tarjeta'],
  ['quitar los centavos', 'redondeo-auto'],
  ['poner otra caja', 'otra-compu'],
  ['mandar un recado', 'mensaje-compu'],
];

it.each(PREGUNTAS)('«%s» encuentra su explicación entre las primeras tres', (pregunta, id) => {
  const hallados = buscarEntradas(new Indice(entradasDelManual(MANUAL_COMPLETO)), pregunta, 3);
  expect(hallados.map(({ entrada }) => entrada.tut.id)).toContain(id);
});
