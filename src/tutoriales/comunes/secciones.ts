import {
  alumbrarEn,
  buscado,
  campoEnVentana,
  clicEn,
  conEjemplo,
  entradaDeCampo,
  enVentana,
  escribirEn,
  trasMarca,
} from '../pasos/armar.ts';
import type { AccionDeTutorial, Buscado, ObjetivoDeTutorial, PasoDeTutorial } from '../pasos/tipos.ts';
import { HERRAMIENTAS, herramienta, PRIMER_PRODUCTO_DE_LA_VENTANA } from './herramientas.ts';

/** Lo que comparten el recorrido de una sección y las explicaciones del Manual que pasan por ella. */

// ── Pestañas ──

/** Un paso que solo toca una pestaña al decir `palabra`. */
const tocarPestana = (pestana: string, palabra: string, di: string): PasoDeTutorial => ({
  si: pestana,
  di,
  foco: pestana,
  durante: [clicEn(palabra, pestana)],
});

interface Pestana {
  pestana: string;
  di: string;
}

/** Entra a otra pestaña, enseña algo en ella y regresa. Las frases dicen "entro" y "regreso". */
export const enOtraPestana = (
  entrada: Pestana,
  regreso: Pestana,
  ...pasos: readonly PasoDeTutorial[]
): readonly PasoDeTutorial[] => [
  {
    ...tocarPestana(entrada.pestana, 'entro', entrada.di),
    marca: entrada.pestana,
    deshaz: [{ clic: regreso.pestana }],
  },
  ...pasos,
  { ...tocarPestana(regreso.pestana, 'regreso', regreso.di), limpia: entrada.pestana },
];

// ── Fiado ──

export const FICHA_DE_CLIENTE: Buscado = buscado('.ficha-cliente');
export const enFichaDeCliente = (sel: string, texto?: string): Buscado =>
  buscado(sel, texto, { dentro: FICHA_DE_CLIENTE });
/** Los botones que llenan el monto de un abono; "Cómo pagó" también es un grupo de opciones. */
export const MONTOS_DE_ABONO: Buscado = enVentana('.opts', 'Todo');

const ABONAR = enFichaDeCliente('.ficha-abonar');
const VER_CUENTA = enFichaDeCliente('.res-boton', 'Ver cuenta');

export const PASO_REGISTRAR_ABONO: PasoDeTutorial = conEjemplo(
  {
    si: ABONAR,
    di: 'En la ficha del cliente, toco Registrar abono.',
    foco: ABONAR,
    durante: [clicEn('toco', ABONAR)],
  },
  'clientes',
  'Toco Registrar abono.',
);

export const PASO_VER_CUENTA: PasoDeTutorial = conEjemplo(
  {
    si: FICHA_DE_CLIENTE,
    di: 'En la ficha del cliente, toco Ver cuenta.',
    foco: VER_CUENTA,
    durante: [clicEn('toco', VER_CUENTA)],
  },
  'clientes',
  'Toco Ver cuenta.',
);

// ── Inventario ──

export const BUSCADOR_DE_PRODUCTO = '[aria-label="Buscar producto por nombre o código"]';
export const PRIMERA_FILA_DE_INVENTARIO: Buscado = buscado('.inv-tabla tbody tr');
export const columnaDeInventario = (texto: string): Buscado => buscado('.inv-tabla th', texto);
/** De qué lado va el orden, o de qué categoría se ve. */
export const LISTA_DE_INVENTARIO = '.inv-buscar .sel-btn';

const SELECCIONAR = enVentana('.bp-seleccionar');
const PRENDER = enVentana('[aria-label="Seleccionar varios productos"]');
const SEGUNDO_PRODUCTO = enVentana('.prow', undefined, { n: 1 });

/** `frase` dice "selecciono", "el primero" y "el segundo". */
export const pasoSeleccionarVarios = (frase: string): PasoDeTutorial => ({
  si: SEGUNDO_PRODUCTO,
  di: frase,
  foco: SELECCIONAR,
  durante: [
    clicEn('selecciono', PRENDER),
    clicEn('el primero', PRIMER_PRODUCTO_DE_LA_VENTANA),
    clicEn('el segundo', SEGUNDO_PRODUCTO),
  ],
  sino: {
    haz: [{ simula: 'productos' }],
    di: 'Te enseño con uno de ejemplo: no se guarda y al final desaparece. Prendo Seleccionar y marcas los que quieras. Marco uno.',
    foco: SELECCIONAR,
    durante: [clicEn('prendo', PRENDER), clicEn('marco', PRIMER_PRODUCTO_DE_LA_VENTANA)],
  },
});

/** Lo que está adentro de "Ver herramientas". A quien no tenga el botón se le saltan los dos pasos. */
export const pasosAbrirHerramienta = (nombre: string): readonly PasoDeTutorial[] => [
  {
    si: HERRAMIENTAS,
    marca: 'ver-herramientas',
    di: 'Está guardado en Ver herramientas.',
    foco: HERRAMIENTAS,
    durante: [clicEn('herramientas', HERRAMIENTAS)],
  },
  {
    cuando: 'ver-herramientas',
    di: `Elijo ${nombre}.`,
    foco: herramienta(nombre),
    durante: [clicEn('elijo', herramienta(nombre), { seguro: true })],
  },
];
export const PASOS_DAR_DE_BAJA = pasosAbrirHerramienta('Dar de baja');

// ── Abastecimiento ──

export const PRIMER_PROVEEDOR_DE_LA_LISTA: Buscado = buscado('.prov-item:not(.prov-atender)');
export const PAGAR_LO_VENCIDO: Buscado = buscado('.prov-pagos button', 'Registrar pago');

export const PASO_PESTANA_PROVEEDORES: PasoDeTutorial = tocarPestana(
  '[data-guia=tab-proveedores]',
  'entro',
  'Entro a la pestaña Proveedores.',
);

export const PASO_ABRIR_PROVEEDOR: PasoDeTutorial = conEjemplo(
  {
    si: PRIMER_PROVEEDOR_DE_LA_LISTA,
    di: 'Toco un proveedor de la lista y se abre su ficha.',
    foco: PRIMER_PROVEEDOR_DE_LA_LISTA,
    durante: [clicEn('se abre', PRIMER_PROVEEDOR_DE_LA_LISTA)],
  },
  'proveedores',
  'Lo toco y se abre su ficha.',
);

// ── Flujo de caja ──

const CORTE = '[data-guia=tab-corte]';

export const PASO_PESTANA_CORTE: PasoDeTutorial = {
  haz: [{ clic: CORTE, antes: 200 }],
  di: 'Estamos en la pestaña del corte de caja.',
  foco: CORTE,
};
export const REGRESO_AL_CORTE = { pestana: CORTE, di: 'Regreso al corte de caja.' };
export const filaDeDesglose = (texto: string): Buscado => buscado('.fc-desglose tr', texto);

// ── Reportes ──

const PERIODO = '[data-guia=tab-periodo]';

export const panelDeReporte = (texto: string): Buscado => buscado('article.rp-panel', texto);
export const PASO_PESTANA_PERIODO: PasoDeTutorial = {
  haz: [{ clic: PERIODO, antes: 200 }],
  di: 'Estamos en la pestaña del periodo.',
  foco: PERIODO,
};
/** En Comparar hay dos. */
export const ELEGIR_PERIODO = '.page .rango-btn';
/** Uno de los que están junto al calendario: hoy, este mes… */
export const periodoDeSiempre = (texto: string): Buscado => buscado('.rango-pop .cat', texto);
export const VOLVER_A_HOY: readonly AccionDeTutorial[] = [
  { clic: ELEGIR_PERIODO },
  { clic: periodoDeSiempre('Hoy') },
];

// ── Empleados ──

export const CREAR_ACCESO = '[data-guia=eq-crear]';
export const CAMPO_NOMBRE_DEL_EMPLEADO: Buscado = campoEnVentana('Nombre del empleado');
export const PASO_NOMBRE_DEL_EMPLEADO: PasoDeTutorial = {
  si: CAMPO_NOMBRE_DEL_EMPLEADO,
  di: 'Aquí va su nombre. Escribo Chuy.',
  foco: CAMPO_NOMBRE_DEL_EMPLEADO,
  durante: [escribirEn('escribo', entradaDeCampo('Nombre del empleado'), 'Chuy')],
};

// ── Más sucursales ──

const tituloDePanel = (texto: string): Buscado => buscado('.page h3', texto);
export const TUS_COMPUTADORAS: Buscado = tituloDePanel('Tus computadoras');
export const LA_LLAVE: Buscado = tituloDePanel('La llave');
export const AGREGAR_OTRA_COMPUTADORA: Buscado = tituloDePanel('Agregar otra');

// ── Configuración ──

/** No todos los empleados entran. */
const PUEDE_CONFIGURAR = '.rail [data-modulo=configuracion]';

/** El renglón de un ajuste que siempre está; el que depende de un aparato o de la tienda es `anclaDeAjuste`. */
export const anclaDeAjusteRequerida = (titulo: string): Buscado => buscado(`[data-ancla="ajuste:${titulo}"]`);
export const anclaDeAjuste = (titulo: string): Buscado => ({
  ...anclaDeAjusteRequerida(titulo),
  opcional: true,
});

const grupoDeAjustes = (id: string): ObjetivoDeTutorial => `[data-guia=cfg-${id}]`;
export const clicEnGrupoDeAjustes = (id: string): AccionDeTutorial => ({
  clic: grupoDeAjustes(id),
  antes: 250,
  despues: 350,
});
export const pasoAbrirGrupoDeAjustes = (id: string, titulo: string): PasoDeTutorial => ({
  haz: [clicEnGrupoDeAjustes(id)],
  di: `Abro «${titulo}».`,
  foco: grupoDeAjustes(id),
});

const BUSCADOR_DE_AJUSTES = '[aria-label="Buscar un ajuste"]';
const BORRAR_AJUSTE_BUSCADO: AccionDeTutorial = { escribe: BUSCADOR_DE_AJUSTES, valor: '' };

/** Busca `que` entre los ajustes y luego lo borra, diciendo `alBorrar`, que dice "lo borro". */
export const pasosBuscarUnAjuste = (que: string, alBorrar: string): readonly PasoDeTutorial[] => [
  {
    marca: 'cfg-buscar',
    deshaz: [BORRAR_AJUSTE_BUSCADO],
    di: `Si no sabes dónde está algo, escríbelo aquí. Busco ${que}, y te digo dónde se cambia. Si lo tocas, te llevo.`,
    foco: BUSCADOR_DE_AJUSTES,
    durante: [
      escribirEn('busco', BUSCADOR_DE_AJUSTES, que),
      alumbrarEn('te digo', buscado('.cfg-resultados', undefined, { opcional: true })),
    ],
  },
  {
    limpia: 'cfg-buscar',
    di: alBorrar,
    foco: BUSCADOR_DE_AJUSTES,
    durante: [{ ...BORRAR_AJUSTE_BUSCADO, en: 'lo borro' }],
  },
];

/**
 * Desde otra sección, va a un grupo de ajustes y ahí sigue con `pasos`. `frase` dice "te llevo". Quien no entra a
 * Configuración oye `sinPermiso`, o nada.
 */
export const pasosEnConfiguracion = (
  grupo: string,
  frase: string,
  sinPermiso: string | null,
  [primero, ...siguen]: readonly [PasoDeTutorial, ...PasoDeTutorial[]],
): readonly PasoDeTutorial[] => [
  {
    si: PUEDE_CONFIGURAR,
    marca: 'en-configuracion',
    di: frase,
    foco: null,
    durante: [{ en: 'te llevo', ir: 'configuracion' }],
    ...(sinPermiso !== null && { sino: { di: sinPermiso, foco: null } }),
  },
  ...[{ haz: [clicEnGrupoDeAjustes(grupo)], foco: grupoDeAjustes(grupo), ...primero }, ...siguen].map(
    (paso) => trasMarca('en-configuracion', paso),
  ),
];
