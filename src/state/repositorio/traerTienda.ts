import type { Coleccion } from '../../base/tipos/tienda.ts';
import { crearDescansos, enSeguida } from '../conDescansos.ts';
import { TANDAS_AL_ABRIR, VENTANAS_TIEMPO } from '../documento/colecciones.datos.ts';
import type { DocumentoLeido } from '../documento/lectura.ts';
import { alDescansar } from '../enTiempoLibre.ts';
import type { Pregunta } from '../oyente/mensajes.ts';
import type { Oido } from '../oyente/oido.ts';
import type { CargaDeVentas } from './cargaDeVentas.ts';
import type { Documentos } from './documentos.ts';
import type { Escuchas } from './escuchas.ts';
import type { Foto } from './foto.ts';
import type { Tocados } from './llegadas.ts';

/** Entre productos y cortes. Una tienda con más tarda, y no llega de un golpe sin que la pantalla se trabe. */
export const ES_GRANDE = 1500;
/** Lo que una chica espera a estar completa antes de abrir con lo que hace falta para cobrar. */
const ESPERA_COMPLETA_MS = 1_500;

interface Opciones {
  documentosDe(campo: Coleccion): Documentos;
  ruta(campo: Coleccion): string;
  oido: Oido;
  escuchas: Escuchas;
  cargaDeVentas: CargaDeVentas;
  foto: Foto | undefined;
  /** Qué hacer con ella cuando ya se tengan los productos de verdad. */
  alConocerProductos(soltarFoto: () => void): void;
  fotografiar(productos: Iterable<string>): void;
  /** Esta computadora ya tuvo alguna vez completa esa colección. */
  seConoce(campo: Coleccion): boolean;
  /** Ya se dibujó lo que esta computadora escribió y no había salido. */
  diarioLeido: Promise<void>;
  /** Las de los tickets que se quedaron abiertos. */
  ventasPorRevisar: readonly string[];
  refrescar(tocados: Tocados): void;
  /** Ya hay con qué cobrar. */
  abrir(): void;
  yaLlegaron(campos: readonly Coleccion[]): void;
}

/**
 * Trae la tienda. Una chica abre completa. Una grande, con lo que hace falta para cobrar, y lo demás llega de poco en
 * poco: entre una cosa y otra se atiende a quien cobra.
 */
export async function traerTienda(opciones: Opciones): Promise<void> {
  const { documentosDe, ruta, escuchas, cargaDeVentas, foto, abrir, yaLlegaron } = opciones;
  const traer = (campo: Coleccion, pregunta: Pregunta = { ruta: ruta(campo) }) =>
    new Promise<void>((seguir) => escuchas.abrir(campo, pregunta, seguir));
  const traerTanda = async (tanda: readonly Coleccion[]) => {
    await Promise.all(tanda.map((campo) => traer(campo)));
    yaLlegaron(tanda);
  };

  const [paraCobrar = [], ...tandas] = TANDAS_AL_ABRIR;
  const hayFoto = (await foto?.hay()) ?? false;
  // Los productos se escuchan primero: al volver el internet, nada de lo que los mueve se ve antes que ellos.
  const sinProductos = paraCobrar.filter((campo) => campo !== 'productos');
  const [conFoto] = await Promise.all([
    hayFoto && revelar(opciones),
    traerTanda(hayFoto ? sinProductos : paraCobrar),
    revisarCobrados(opciones),
    reconocerLoDelDiario(opciones),
  ]);
  // Estaba dañada.
  if (hayFoto && !conFoto) await traerTanda(['productos']);

  const cuantos = documentosDe('productos').cuantos() + documentosDe('cortes').cuantos();
  const esGrande = conFoto || cuantos > ES_GRANDE;
  if (!esGrande) {
    setTimeout(abrir, ESPERA_COMPLETA_MS);
    await Promise.all([
      ...tandas.map(traerTanda),
      traer('ventas', porCobrar(ruta('ventas'))),
      cargaDeVentas.traerTodas(),
    ]);
    yaLlegaronLasVentas(opciones);
    abrir();
    return;
  }
  abrir();
  await unRespiro();
  if (conFoto) await traerTanda(['productos']);
  else opciones.fotografiar(documentosDe('productos').ids());
  // Las de esta semana son las que casi siempre se consultan.
  const semanas = cargaDeVentas.porSemanas();
  await semanas.next();
  for (const tanda of tandas) {
    await unRespiro();
    await traerTanda(tanda);
  }
  await traer('ventas', porCobrar(ruta('ventas')));
  for await (const _ of semanas) await unRespiro();
  yaLlegaronLasVentas(opciones);
}

/** Las que se buscaron al abrir ya las entrega alguna escucha; o ya no existen. */
function yaLlegaronLasVentas({ ventasPorRevisar, documentosDe, refrescar, yaLlegaron }: Opciones): void {
  for (const id of ventasPorRevisar) documentosDe('ventas').soltar(id, ventasPorRevisar);
  refrescar(new Map([['ventas', new Set(ventasPorRevisar)]]));
  yaLlegaron(['ventas']);
}

const unRespiro = () => new Promise<void>((seguir) => alDescansar(seguir));

const porCobrar = (ventas: string): Pregunta => ({
  ruta: ventas,
  donde: [[VENTANAS_TIEMPO.ventas.ademas, '>', 0]],
});

/** Pone los productos de la foto, si la hay. */
async function revelar(opciones: Opciones): Promise<boolean> {
  const { foto, documentosDe, refrescar, fotografiar, alConocerProductos } = opciones;
  const retratos = (await foto?.leer()) ?? [];
  if (retratos.length === 0) return false;
  const productos = documentosDe('productos');
  const ids = new Set(retratos.map(({ id }) => id));
  const descansar = crearDescansos(enSeguida);
  for (const retrato of retratos) {
    productos.recibir(retrato.id, retrato, retratos);
    const descanso = descansar();
    if (descanso) await descanso;
  }
  refrescar(new Map([['productos', ids]]));
  alConocerProductos(async () => {
    // Lo que se borró después de tomarla ya nadie lo entrega.
    const deAhora = productos.ids();
    const seFueron: string[] = [];
    const descansar = crearDescansos();
    for (const id of ids) {
      if (productos.soltar(id, retratos)) seFueron.push(id);
      const descanso = descansar();
      if (descanso) await descanso;
    }
    refrescar(new Map([['productos', new Set(seFueron)]]));
    fotografiar(deAhora);
  });
  return true;
}

/** Un ticket que alcanzó a cobrarse antes de un apagón no se vuelve a abrir: su venta no puede llegar después. */
async function revisarCobrados(opciones: Opciones): Promise<void> {
  const { ventasPorRevisar, documentosDe } = opciones;
  await buscarVentas(opciones, ventasPorRevisar, (id, leida) =>
    documentosDe('ventas').recibir(id, leida, ventasPorRevisar),
  );
}

/** El diario solo dice qué le cambió a una venta. De las viejas ya pagadas nadie más dice cuáles eran. */
async function reconocerLoDelDiario(opciones: Opciones): Promise<void> {
  await opciones.diarioLeido;
  const ventas = opciones.documentosDe('ventas');
  await buscarVentas(opciones, ventas.sinConocer(), (id, leida) => ventas.prestar(id, leida));
}

async function buscarVentas(
  { ruta, oido, refrescar, seConoce }: Opciones,
  ids: readonly string[],
  alHallar: (id: string, leida: DocumentoLeido) => void,
): Promise<void> {
  const buscar = async (id: string, soloCopia: boolean) => {
    const leida = await oido.leer({ ruta: `${ruta('ventas')}/${id}` }, { soloCopia }).catch(() => null);
    return leida?.documentos.find(({ seFue }) => !seFue);
  };
  await Promise.all(
    ids.map(async (id) => {
      // Hasta que contesta no se sabe qué copia es. Si nunca tuvo todas las ventas, solo la nube sabe.
      const hallada = (await buscar(id, true)) ?? (seConoce('ventas') ? null : await buscar(id, false));
      if (hallada) alHallar(id, hallada);
    }),
  );
  refrescar(new Map([['ventas', new Set(ids)]]));
}
