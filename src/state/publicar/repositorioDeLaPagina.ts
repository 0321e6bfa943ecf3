import type { ConfigTienda } from '../../base/tipos/config.ts';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { idDeVenta } from '../../reglas/ventas/ticket.ts';
import { codigoDe } from '../errorDeNube.ts';
import { guardarFirme } from '../memoriaFirme.ts';
import { leerLocal } from '../memoriaLocal.ts';
import { reportarDeLosDatos } from '../nube/fallas.ts';
import { obtenerOido } from '../nube/oidoDeLaPagina.ts';
import { recordarRecibidas } from '../nube/recibidas.ts';
import { ahoraEnLaNube } from '../nube/reloj.ts';
import { conexionDeLaPagina, salidaDe } from '../nube/salidaDeLaPagina.ts';
import { lugarDeLaCopia } from '../oyente/lugarDeLaCopia.ts';
import { renglonesPorRecuperar } from '../recuperacion/recuperado.ts';
import { abrirFoto } from '../repositorio/foto.ts';
import { crearRepositorio } from '../repositorio/nube.ts';
import type { Alrededores, EscrituraRechazada, Repositorio } from '../repositorio/tipos.ts';
import { persistirConfig } from './configLocal.ts';

/** En letras: la memoria de la página también guarda el ticket abierto. */
const CABEN_RECHAZADAS = 1_500_000;

let adelantado: { tiendaId: string; repositorio: Repositorio } | null = null;

/** Empieza a traer la tienda mientras se carga la ventana. */
export function adelantarRepositorio(tiendaId: string): void {
  adelantado = { tiendaId, repositorio: crearElDeLaPagina(tiendaId) };
}

/** La tienda vinculada a esta computadora, con su copia local. */
export function abrirRepositorio(tiendaId: string): Repositorio {
  const listo = adelantado;
  adelantado = null;
  if (listo?.tiendaId === tiendaId) return listo.repositorio;
  listo?.repositorio.cerrar();
  return crearElDeLaPagina(tiendaId);
}

function crearElDeLaPagina(tiendaId: string): Repositorio {
  const config: ConfigTienda = structuredClone(CONFIG_INICIAL);
  config.caja.fondoBase = 0;
  const repositorio = crearRepositorio(tiendaId, config, obtenerOido(), {
    conexion: conexionDeLaPagina,
    salida: salidaDe(tiendaId),
    ahora: ahoraEnLaNube,
    recibidas: recordarRecibidas(tiendaId),
    foto: abrirFoto(`tarvi.foto.${tiendaId}`, lugarDeLaCopia().bases),
    ventasPorRevisar: renglonesPorRecuperar().map((linea) => idDeVenta([linea])),
    guardarRechazadas: (rechazadas) => conservarRechazadas(tiendaId, rechazadas),
    apartar: reportarApartado(),
  });

  let copiada: ConfigTienda | null = null;
  repositorio.suscribir(() => {
    const { cargando, datos } = repositorio.leer();
    if (cargando || datos.config === copiada) return;
    copiada = datos.config;
    persistirConfig(copiada);
  });
  return repositorio;
}

/** Cien registros con la misma falla son una sola. */
function reportarApartado(): Alrededores['apartar'] {
  const dichas = new Set<string>();
  return (campo, id, falta) => {
    const falla = `${campo}: un registro no se puede leer por su campo "${falta}"`;
    if (dichas.has(falla)) return;
    dichas.add(falla);
    reportarDeLosDatos(falla, `${campo}/${id}`);
  };
}

/** Un cambio que la nube no aceptó no se pierde: queda en esta computadora, y soporte se entera de que está ahí. */
function conservarRechazadas(tiendaId: string, rechazadas: readonly EscrituraRechazada[]): void {
  const clave = `tarvi.rechazadas.${tiendaId}`;
  const nuevas = rechazadas.map(({ error, ...escritura }) =>
    JSON.stringify({ ...escritura, codigo: codigoDe(error), cuando: Date.now() }),
  );
  // Un renglón por cambio. Si no caben todos, salen los más viejos.
  let renglones = [...(leerLocal(clave)?.split('\n') ?? []), ...nuevas];
  while (renglones.length > 0) {
    const texto = renglones.join('\n');
    if (texto.length <= CABEN_RECHAZADAS) guardarFirme(clave, texto);
    if (leerLocal(clave) === texto) break;
    renglones = renglones.slice(Math.ceil(renglones.length / 10));
  }
  const cuales = rechazadas.map(({ campo, id, error }) => `${campo}/${id}: ${codigoDe(error)}`);
  reportarDeLosDatos(`La nube rechazó ${rechazadas.length} cambios de la tienda`, cuales.join('\n'));
}
