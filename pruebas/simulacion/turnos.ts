import { aCentavos, aPesos } from '../../src/base/dinero.ts';
import type { Azar } from '../../src/reglas/demo/azar.ts';
import { partesDeRespaldo } from '../../src/reglas/respaldo/respaldo.ts';
import type { Equipo } from './equipo.ts';
import type { Libro } from './libro/libro.ts';
import type { Sucursal } from './sucursal.ts';

/** Después del primer turno: lo vendido en él ya no es de lo que una computadora carga al abrir. */
const VACACIONES_MS = 150 * 86_400_000;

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

/** Cuenta el cajón, que casi nunca da lo que debería. */
export async function cerrarCaja(
  { libro, apuntar }: Sucursal,
  { nombre, t, autor }: Equipo,
  azar: Azar,
): Promise<void> {
  const contadoC = Math.max(0, aCentavos(t().resumenCaja.esperado) + azar.entero(-3, 3) * 550);
  apuntar(`${nombre} hace el corte`);
  await libro.cortar(autor, () => t().cerrarCaja(aPesos(contadoC)));
}

/**
 * Una hace el corte y otra abre el siguiente turno, con su propio reloj. A veces la que cierra no alcanza a ver
 * lo último que vendió otra, que sigue sin internet; a veces restaura la copia de un corte anterior.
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
    const suyo = sucursal.equipo(ausente);
    await suyo.ponerEnLinea(false);
    // Lo que se abone a un ticket que la copia no trae no tendría a dónde ir.
    for (const accion of anterior ? ['mermar', 'contar'] : ['vender', 'abonar', 'surtir'])
      await sucursal.actuar(ausente, accion, azar);
    // Sin saber que la otra ya lo hizo, o lo va a hacer.
    if (!anterior && azar.numero() < 0.5) await cerrarCaja(sucursal, suyo, azar);
  }
  const presentes = equipos.filter((e) => e.enLinea());
  const cierra = sucursal.equipo(cual);
  await cerrarCaja(sucursal, cierra, azar);
  await sucursal.sincronizar(presentes);
  if (anterior) {
    const deLaAusente = sucursal.libro.desde(
      antes,
      ausente === null ? null : sucursal.equipo(ausente).nombre,
    );
    await restaurar(sucursal, cierra, anterior);
    sucursal.libro.volverA(anterior.libro, deLaAusente, cierra.repo.leer().datos);
  }

  sucursal.pasar(azar.elemento([2_000, 60_000, 20 * 60_000]));
  if (deVacaciones) {
    sucursal.reloj += VACACIONES_MS;
    for (const i of equipos.keys()) await sucursal.reiniciar(i, true);
  }
  const abre = azar.elemento(equipos.filter((e) => e.enLinea()));
  const fondo = azar.entero(0, 500);
  // La copia pudo traer abierta la caja.
  if (!abre.t().caja.abierta) abre.t().abrirCaja(fondo);
  await abre.entregar();
  if (ausente !== null) await equipos[ausente]?.ponerEnLinea(true);
  await sucursal.sincronizar();
  sucursal.pasar(10_000);
  await sucursal.sincronizar();
  if (!abre.t().caja.abierta) throw new Error('Un corte viejo cerró el turno que se acababa de abrir.');
  sucursal.apuntar(`${abre.nombre} abre la caja`);
}

async function restaurar({ apuntar, puesto }: Sucursal, equipo: Equipo, { texto }: Copia): Promise<void> {
  const { nombre, t } = equipo;
  t().limpiarCarrito();
  for (const { id } of t().espera) t().tirarTicket(id);
  const respuesta = await t().restaurarRespaldo(texto, { confirmacion: 'RESTAURAR' });
  if (!respuesta?.ok) throw new Error(respuesta?.mensaje ?? 'No se pudo restaurar.');
  puesto.olvidar();
  await equipo.entregar();
  apuntar(`${nombre} restaura una copia`);
}
