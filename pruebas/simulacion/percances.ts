import { waitForPendingWrites } from '@firebase/firestore';
import { type Azar, crearAzar } from '../../src/reglas/demo/azar.ts';
import { hacerLugar, llenarDisco } from './discos.ts';
import { type Equipo, esperarA, pausa } from './equipo.ts';
import { retrasarLaRed } from './lentitud.ts';
import { SORTEO } from './sorteo.ts';
import type { Sucursal } from './sucursal.ts';

/** Lo que le pasa a la computadora `i` aparte de que alguien la use. */
type Percance = (sucursal: Sucursal, i: number, azar: Azar) => Promise<void> | void;

/** La nube deja de aceptar eso. Regresa cómo saber si alguien se topó con la negativa. */
function negar({ nube }: Sucursal, cual: (ruta: string) => boolean): () => boolean {
  let seTopo = false;
  nube.permitir(({ ruta, escribe }) => {
    const niega = escribe && cual(ruta);
    seTopo ||= niega;
    return !niega;
  });
  return () => seTopo;
}

const esHistorial = (ruta: string) => ruta.includes('/historialCambios/');

/**
 * La nube no acepta unos documentos. Lo que iba con ellos tiene que llegar, y quien los mandó, enterarse;
 * también si los hizo sin internet y se apagó antes de volver.
 */
const rechazar: Percance = async (sucursal, i, azar) => {
  const { nube } = sucursal;
  for (const otro of sucursal.equipos) await otro.entregar();
  const antes = sucursal.libro.copia();
  const apagandose = azar.numero() < 0.5;
  let seNego = () => false;
  if (apagandose) await sucursal.equipo(i).ponerEnLinea(false);
  else seNego = negar(sucursal, esHistorial);
  for (const accion of ['surtir', 'vender', 'mermar', 'abonar']) await sucursal.actuar(i, accion, azar);
  if (apagandose) {
    await pausa(500);
    await sucursal.reiniciar(i);
    seNego = negar(sucursal, esHistorial);
  }
  const equipo = sucursal.equipo(i);
  for (const apunte of sucursal.libro.desde(antes, equipo.nombre)) apunte.enPartes = true;
  await equipo.ponerEnLinea(true);
  await recibirRespuestas(equipo);
  nube.permitir();
  const { error } = equipo.repo.leer();
  const [seVe, seGuarda] = [Boolean(error), equipo.rechazadas.length > 0];
  if (seVe !== seNego() || seGuarda !== seNego()) throw new Error('Se rechazó algo y nadie se enteró.');
  sucursal.apuntar(`la nube le rechaza ${equipo.rechazadas.length} a ${equipo.nombre}`);
  sucursal.puesto.olvidar('historialCambios');
  if (error) await sucursal.reiniciar(i);
};

/** La nube no acepta sus ventas: se quedan enteras en esa caja, que sigue trabajando, y llegan cuando se puede. */
const negarVentas: Percance = async (sucursal, i, azar) => {
  const { nube, apuntar } = sucursal;
  for (const otro of sucursal.equipos) await otro.entregar();
  const { nombre, entregar, negadas, ponerEnLinea } = sucursal.equipo(i);
  await ponerEnLinea(true);
  await entregar();
  const seNego = negar(sucursal, (ruta) => ruta.includes('/ventas/') && nube.leer(ruta) === null);
  for (let n = azar.entero(2, 8); n > 0; n--) {
    await sucursal.actuar(i, n % 2 === 0 ? 'vender' : azar.elemento(SORTEO), azar);
    if (azar.numero() < 0.5) await pausa(azar.elemento([0, 5, 30]));
  }
  await entregar();
  if (seNego() && negadas.length === 0) throw new Error('Se negó una venta y nadie se enteró.');
  apuntar(`la nube le niega ${negadas.length} ventas a ${nombre}`);
  if (azar.numero() < 0.5) await sucursal.reiniciar(i);
  nube.permitir();
  await sucursal.reiniciar(i);
};

/**
 * Se apaga sin internet y al volver la nube le rechaza todo, como a quien trae vencido su permiso. Ya con él,
 * nada de lo que hizo puede faltar.
 */
const volverSinPermiso: Percance = async (sucursal, i, azar) => {
  for (const otro of sucursal.equipos) await otro.entregar();
  const antes = sucursal.libro.copia();
  await sucursal.equipo(i).ponerEnLinea(false);
  for (let n = azar.entero(1, 5); n > 0; n--) {
    await sucursal.actuar(i, azar.elemento(SORTEO), azar);
    if (azar.numero() < 0.5) await pausa(0);
  }
  await sucursal.reiniciar(i);
  const equipo = sucursal.equipo(i);
  for (const apunte of sucursal.libro.desde(antes, equipo.nombre)) apunte.enPartes = true;
  sucursal.nube.permitir(({ escribe }) => !escribe);
  await equipo.ponerEnLinea(true);
  await waitForPendingWrites(equipo.db);
  sucursal.nube.permitir();
  await recibirRespuestas(equipo);
  sucursal.apuntar(`la nube le rechaza todo a ${equipo.nombre} y luego no`);
};

const perderInternet: Percance = async (sucursal, i) => {
  const equipo = sucursal.equipo(i);
  await equipo.ponerEnLinea(!equipo.enLinea());
  sucursal.apuntar(`${equipo.nombre}: ${equipo.enLinea() ? 'vuelve el' : 'se queda sin'} internet`);
};

const cortarServidor: Percance = async ({ nube, apuntar }) => {
  apuntar('la nube deja de contestar un momento');
  await nube.servicio.cerrar();
  await pausa(20);
  await nube.servicio.abrir();
  window.dispatchEvent(new Event('online'));
};

/** La nube hace lo que le piden y nadie se entera, o se entera tarde, o le pide que vuelva luego. */
const perderRespuestas: Percance = ({ nube, apuntar }, _i, azar) => {
  apuntar('se pierden respuestas de la nube');
  const percances = Array.from({ length: azar.entero(1, 3) }, () => azar.entero(0, 2));
  nube.estorbar(() => {
    const cual = percances.pop();
    if (cual === 0) return { perder: true };
    if (cual === 1) return { esperar: pausa(300) };
    return cual === 2 ? { rechazar: 'UNAVAILABLE' } : undefined;
  });
};

/** Dejan en la tienda un registro por el que se sabe si quedaron. */
const CON_RASTRO = ['vender', 'vender', 'surtir', 'mermar', 'mover efectivo', 'apartar para intercambio'];

/** Se va la luz mientras se guarda. Lo que la tienda ya dio por guardado tiene que seguir ahí. */
const apagon: Percance = async (sucursal, i, azar) => {
  const { repo, nombre, guardar } = sucursal.equipo(i);
  await guardar();
  const antes = sucursal.libro.copia();
  for (let n = azar.entero(1, 3); n > 0; n--) await sucursal.actuar(i, azar.elemento(CON_RASTRO), azar);
  let loDioPorGuardado = false;
  void repo.guardado().then((donde) => {
    loDioPorGuardado = donde !== 'memoria';
  });
  const espera = azar.elemento([null, 0, 1, 3, 10]);
  if (espera !== null) await pausa(espera);
  const guardado = loDioPorGuardado;
  const datos = await sucursal.perderLaLuz(i);
  sucursal.puesto.olvidarDe(nombre);
  const perdidas = sucursal.libro.trasElApagon(nombre, antes, datos);
  sucursal.apuntar(`a ${nombre} se le va la luz y pierde ${perdidas}`);
  if (guardado && perdidas > 0) throw new Error(`${nombre} perdió algo que ya estaba guardado.`);
};

/** La copia local de la nube se puede tirar en cualquier momento, también con cosas por mandar. */
const tirarLaCopia: Percance = async (sucursal, i) => {
  const { nombre, guardar } = sucursal.equipo(i);
  await guardar();
  await sucursal.perderLaLuz(i, { sinCopia: true });
  sucursal.apuntar(`se tira la copia de ${nombre}`);
};

/** Se abre con clientes esperando: se les cobra mientras llega lo demás de la tienda. */
const venderAlAbrir: Percance = async (sucursal, i, azar) => {
  await sucursal.equipo(i).guardar();
  await sucursal.perderLaLuz(i, { conPrisa: true });
  const { nombre, repo } = sucursal.equipo(i);
  sucursal.apuntar(`${nombre} abre con prisa`);
  for (let n = azar.entero(1, 4); n > 0; n--) {
    await sucursal.actuar(i, 'vender', azar);
    await pausa(azar.elemento([0, 5, 20]));
  }
  await esperarA(() => repo.leer().faltan.size === 0, `que ${nombre} tenga toda la tienda`);
};

/** Sin lugar en el disco y con internet se sigue vendiendo, y nada se pierde. */
const llenarElDisco: Percance = async (sucursal, i, azar) => {
  // Una venta negada se forma otra vez, y sin lugar no se podría volver a apuntar. Al abrir se manda enseguida.
  if (sucursal.equipo(i).negadas.length > 0) await sucursal.reiniciar(i);
  const equipo = sucursal.equipo(i);
  await equipo.ponerEnLinea(true);
  await equipo.entregar();
  llenarDisco(equipo.disco);
  sucursal.apuntar(`se llena el disco de ${equipo.nombre}`);
  for (let n = azar.entero(1, 4); n > 0; n--) await sucursal.actuar(i, azar.elemento(SORTEO), azar);
  // Con la máquina ocupada la nube contesta después de lo que el programa la espera: cuenta que llegue.
  if ((await equipo.guardar()) === 'memoria') await equipo.entregar();
  if ((await equipo.guardar()) === 'memoria')
    throw new Error('Con internet, lo hecho con el disco lleno no llegó a la nube.');
  if (azar.numero() < 0.5) await sucursal.perderLaLuz(i, { alApagarse: () => hacerLugar(equipo.disco) });
  hacerLugar(equipo.disco);
};

/** Alguien le mueve la hora, o se le acaba la pila. Las cuentas de la tienda no cambian por eso. */
const moverElReloj: Percance = ({ equipo, apuntar }, i, azar) => {
  const horas = azar.elemento([-3, -0.5, 0.2, 1, 5]);
  equipo(i).computadora.moverHora(horas * 3_600_000);
  apuntar(`a ${equipo(i).nombre} se le mueve el reloj ${horas} horas`);
};

const A_LA_VEZ = [
  'regresar lo apartado',
  'intercambiar',
  'surtir',
  'cerrar una devolución al proveedor',
  'resolver lo que está en revisión',
  'corregir un abono',
  'revertir un cambio',
  'cobrar un saldo',
  'perdonar una deuda',
];

/** Dos que no se ven hacen lo mismo, en el mismo orden: lo que pasa una sola vez vale una, y lo que se suma, las dos. */
const atenderLoMismo: Percance = async (sucursal, i, azar) => {
  const otra = (i + 1) % sucursal.equipos.length;
  const acciones = Array.from({ length: azar.entero(1, 4) }, () => azar.elemento(A_LA_VEZ));
  const semilla = azar.entero(1, 1e6);
  for (const cual of [i, otra]) {
    await sucursal.equipo(cual).ponerEnLinea(false);
    for (const accion of acciones) await sucursal.actuar(cual, accion, crearAzar(semilla));
  }
};

/** Cada uno, cuántas veces de cada mil pasos. */
const PERCANCES: readonly [veces: number, Percance][] = [
  [40, perderInternet],
  [10, (sucursal, i) => sucursal.reiniciar(i)],
  [20, apagon],
  [20, perderRespuestas],
  [10, llenarElDisco],
  [10, tirarLaCopia],
  [10, venderAlAbrir],
  [10, moverElReloj],
  [20, atenderLoMismo],
  [5, cortarServidor],
  [20, rechazar],
  [15, negarVentas],
  [10, volverSinPermiso],
  [20, (_sucursal, _i, azar) => retrasarLaRed(azar.elemento([0, 5, 40, 200]))],
];

export function sortearPercance(azar: Azar): Percance | null {
  let suerte = azar.numero() * 1000;
  for (const [veces, percance] of PERCANCES) {
    if (suerte < veces) return percance;
    suerte -= veces;
  }
  return null;
}

/** Lo rechazado se manda otra vez, y eso también hay que esperarlo. */
async function recibirRespuestas(equipo: Equipo): Promise<void> {
  for (let veces = 0; veces < 3; veces++) {
    await equipo.entregar();
    await pausa(30);
  }
}
