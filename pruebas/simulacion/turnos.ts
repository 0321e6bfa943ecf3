import { aCentavos, aPesos } from '../../src/base/dinero.ts';
import type { Azar } from '../../src/reglas/demo/azar.ts';
import { partesDeRespaldo } from '../../src/reglas/respaldo/respaldo.ts';
import { pesarLoQueSobra, recibirLoPesado } from './acciones/proveedores.ts';
import { type Equipo, esperarA, PACIENCIA_CON_TODAS_MS, pausa } from './equipo.ts';
import type { Libro } from './libro/libro.ts';
import { INICIO, type Sucursal } from './sucursal.ts';

/** Después del primer turno: lo vendido en él ya no es de lo que una computadora carga al abrir. */
const VACACIONES_MS = 150 * 86_400_000;
/** Más de lo que difieren. */
const ENTRE_RELOJES_MS = 15 * 60_000;
const SEMANA_MS = 7 * 86_400_000;

/** Una copia de la tienda, con lo que el libro decía al hacerla. */
export interface Copia {
  texto: string;
  libro: ReturnType<Libro['copia']>;
}

export function respaldar({ tiendaId, libro, reloj }: Sucursal, { t }: Equipo): Copia {
  const datos = t().datosParaRespaldar();
  const ventasDesde = t().historialVentas?.desde;
  const partes = partesDeRespaldo({ tiendaId, datos, ventasDesde, ahora: new Date(reloj) });
  return { texto: [...partes].join(''), libro: libro.copia() };
}

/** Cuenta el cajón, que casi nunca da lo que debería, y a veces se lleva una parte. */
export async function cerrarCaja(
  { libro, apuntar }: Sucursal,
  { nombre, t, autor }: Equipo,
  azar: Azar,
): Promise<void> {
  const contadoC = Math.max(0, aCentavos(t().resumenCaja.esperado) + azar.entero(-3, 3) * 550);
  const quedaC = azar.elemento([contadoC, azar.entero(0, contadoC)]);
  apuntar(`${nombre} hace el corte`);
  await libro.cortar(autor, () => t().cerrarCaja(aPesos(contadoC), { queda: aPesos(quedaC) }));
}

/**
 * Una hace el corte y otra abre el siguiente turno, con su propio reloj. A veces a una le falta el internet, un rato o
 * semanas, y trabaja sin saber de las demás; a veces se restaura la copia de un corte anterior.
 */
export async function cambiarDeTurno(
  sucursal: Sucursal,
  azar: Azar,
  { copia, deVacaciones }: { copia: Copia | null; deVacaciones: boolean },
): Promise<void> {
  const { equipos } = sucursal;
  const cual = azar.entero(0, equipos.length - 1);
  const ausente = azar.numero() < 0.4 && !deVacaciones ? (cual + 1) % equipos.length : null;
  const anterior = azar.numero() < 0.3 ? copia : null;
  const antes = sucursal.libro.copia();
  if (ausente !== null) {
    await sucursal.equipo(ausente).ponerEnLinea(false);
    // Lo que se abone a un ticket que la copia no trae no tendría a dónde ir.
    if (anterior) for (const accion of ['mermar', 'contar']) await sucursal.actuar(ausente, accion, azar);
    else await trabajarSola(sucursal, ausente, azar);
  }
  const presentes = () => equipos.filter((e) => e.enLinea());
  await cerrarCaja(sucursal, sucursal.equipo(cual), azar);
  await sucursal.sincronizar(presentes());
  if (anterior) {
    const deLaAusente = sucursal.libro.desde(
      antes,
      ausente === null ? null : sucursal.equipo(ausente).nombre,
    );
    await restaurar(sucursal, cual, azar, anterior);
    sucursal.libro.volverA(anterior.libro, deLaAusente, sucursal.equipo(cual).repo.leer().datos);
  }

  sucursal.pasar(azar.elemento([2_000, 60_000, 20 * 60_000]));
  if (deVacaciones) {
    sucursal.reloj += VACACIONES_MS;
    for (const i of equipos.keys()) await sucursal.reiniciar(i, true);
  }
  await abrirTurno(sucursal, azar.elemento(presentes()), azar);
  for (let semanas = ausente === null || anterior ? 0 : azar.elemento([0, 0, 1, 3]); semanas > 0; semanas--) {
    sucursal.pasar(SEMANA_MS);
    for (const i of equipos.keys()) await trabajarSola(sucursal, i, azar);
    await sucursal.sincronizar(presentes());
    const quien = azar.elemento(presentes());
    if (quien.t().caja.abierta) await cerrarCaja(sucursal, quien, azar);
    await sucursal.sincronizar(presentes());
    sucursal.pasar(60_000);
    await abrirTurno(sucursal, quien, azar);
  }
  if (ausente !== null) await equipos[ausente]?.ponerEnLinea(true);
  await sucursal.sincronizar();
  await sucursal.dejarQueSeArregle();
  if (!sucursal.equipo(0).t().caja.abierta)
    throw new Error('Un corte viejo cerró el turno que se acababa de abrir.');
}

/** La copia pudo traer abierta la caja, u otra pudo abrirla. */
async function abrirTurno({ apuntar }: Sucursal, equipo: Equipo, azar: Azar): Promise<void> {
  const fondo = azar.entero(0, 500);
  if (!equipo.t().caja.abierta) equipo.t().abrirCaja(fondo);
  await equipo.entregar();
  apuntar(`${equipo.nombre} abre la caja`);
}

/** Llega mercancía: lo que sobraba se pesa ahora, y el pedido se guarda cuando se llame a lo que regresa. */
async function pesarAlLlegar({ libro, apuntar }: Sucursal, equipo: Equipo, azar: Azar) {
  const { nombre, t, autor } = equipo;
  const pesado = pesarLoQueSobra({ t: t(), azar, enElEstante: libro.enElEstante });
  const alPesar = await libro.apuntar(autor, () => {});
  apuntar(`${nombre} pesa lo que sobra de ${pesado.productoId}`);
  return async () => {
    const alGuardar = await libro.apuntar(autor, (apunte) =>
      recibirLoPesado({ t: t(), libro: apunte }, pesado),
    );
    // En el estante había eso cuando se pesó, no cuando se guardó.
    [alPesar.conteos, alGuardar.conteos] = [alGuardar.conteos, []];
    apuntar(`${nombre} recibe ${pesado.productoId}`);
  };
}

const MUEVEN_EL_ESTANTE = [
  ...['vender', 'vender', 'vender', 'surtir', 'mermar', 'devolver de un ticket', 'devolver sin ticket'],
  ...['apartar para intercambio', 'contar', 'poner en venta', 'mover algo sin apuntarlo'],
];

/**
 * Mientras una no tiene internet las demás trabajan, y en ella alguien cuenta justo al volver: lo que bajó del estante se
 * ve antes que las ventas que lo bajaron. Lo que pesó antes, sin verlas, lo guarda antes o después de volver.
 */
export async function contarAlVolver(sucursal: Sucursal, azar: Azar): Promise<void> {
  const { equipos, libro } = sucursal;
  await sucursal.reunir();
  await sucursal.dejarQueSeArregle();
  libro.todasSaben();
  const cual = azar.entero(0, equipos.length - 1);
  const { repo, ponerEnLinea } = sucursal.equipo(cual);
  const trabajarEnLasDemas = async () => {
    for (let n = azar.entero(2, 6); n > 0; n--) {
      const otra = (cual + azar.entero(1, equipos.length - 1)) % equipos.length;
      await sucursal.actuar(otra, azar.elemento(MUEVEN_EL_ESTANTE), azar);
      sucursal.pasar(ENTRE_RELOJES_MS);
    }
    await sucursal.sincronizar(equipos.filter((e) => e.enLinea()));
  };
  await ponerEnLinea(false);
  sucursal.pasar(ENTRE_RELOJES_MS);
  await trabajarEnLasDemas();
  const recibir = await pesarAlLlegar(sucursal, sucursal.equipo(cual), azar);
  sucursal.pasar(ENTRE_RELOJES_MS);
  await trabajarEnLasDemas();
  const alVolver = azar.numero() < 0.5;
  if (!alVolver) await recibir();

  const { productos } = repo.leer().datos;
  let dejar = () => {};
  const alMoverse = new Promise<void>((seguir) => {
    dejar = repo.suscribir(() => {
      if (repo.leer().datos.productos !== productos) seguir();
    });
  });
  // Pudo no venderse nada.
  await Promise.race([alMoverse, ponerEnLinea(true).then(() => pausa(1000))]);
  dejar();
  if (alVolver) await recibir();
  for (let n = azar.entero(3, 8); n > 0; n--) await sucursal.actuar(cual, 'contar', azar);
  sucursal.pasar(ENTRE_RELOJES_MS);
}

async function corregirElSuyo(sucursal: Sucursal, { nombre, t, autor }: Equipo, azar: Azar): Promise<void> {
  sucursal.pasar(60_000);
  await sucursal.libro.apuntar(autor, (apunte) => {
    const [corte] = t().cortes;
    if (!corte) return;
    t().corregirConteo(corte.id, azar.entero(0, 900));
    apunte.suma(`conteos de ${corte.id}`, 1);
  });
  sucursal.apuntar(`${nombre} corrige su corte`);
}

/** Si no tiene internet, a veces hace el corte que otra ya hizo o va a hacer, y hasta abre su propio turno. */
async function trabajarSola(sucursal: Sucursal, i: number, azar: Azar): Promise<void> {
  for (const accion of ['vender', 'abonar', 'surtir']) await sucursal.actuar(i, accion, azar);
  const equipo = sucursal.equipo(i);
  if (equipo.enLinea() || !equipo.t().caja.abierta || azar.numero() < 0.5) return;
  await cerrarCaja(sucursal, equipo, azar);
  // Puede no ser el que quede.
  if (azar.numero() < 0.5) await corregirElSuyo(sucursal, equipo, azar);
  if (azar.numero() < 0.5) return;
  sucursal.pasar(60_000);
  await abrirTurno(sucursal, equipo, azar);
  for (const accion of ['vender', 'mover efectivo']) await sucursal.actuar(i, accion, azar);
}

/** A veces se va la luz a la mitad: al volver, sigue sola. */
async function restaurar(sucursal: Sucursal, i: number, azar: Azar, { texto }: Copia): Promise<void> {
  const { nube, puesto, apuntar } = sucursal;
  const { nombre, t, guardar } = sucursal.equipo(i);
  t().limpiarCarrito();
  for (const { id } of t().espera) t().tirarTicket(id);
  let pasos = azar.numero() < 0.5 ? azar.entero(0, 2) : Number.POSITIVE_INFINITY;
  nube.estorbar(({ rutas }) =>
    rutas.some((ruta) => ruta.includes('/restauraciones/')) && pasos-- <= 0
      ? { rechazar: 'UNAVAILABLE' }
      : {},
  );
  const respuesta = await Promise.race([
    t().restaurarRespaldo(texto, { confirmacion: 'RESTAURAR' }),
    esperarA(() => pasos < 0, `que ${nombre} restaure la copia`, PACIENCIA_CON_TODAS_MS),
  ]);
  if (!respuesta) {
    await guardar();
    await sucursal.perderLaLuz(i);
    apuntar(`a ${nombre} se le va la luz restaurando una copia`);
  } else if (!respuesta.ok && !respuesta.mensaje.startsWith('Copia restaurada')) {
    throw new Error(respuesta.mensaje);
  }
  nube.estorbar();
  const { computadora, entregar, t: alVolver } = sucursal.equipo(i);
  let visto = Date.now();
  const termino = () => {
    // El tiempo de verdad: con uno más rápido, se cansaría de esperar lo que apenas viene de la nube.
    const ahora = Date.now();
    computadora.pasar(ahora - visto);
    visto = ahora;
    return !alVolver().restauracion;
  };
  await esperarA(termino, `que ${nombre} termine de restaurar`, PACIENCIA_CON_TODAS_MS);
  // Al volver a abrir carga menos meses que las demás.
  await alVolver().asegurarHistorial(INICIO);
  puesto.olvidar();
  await entregar();
  apuntar(`${nombre} restaura una copia`);
}
