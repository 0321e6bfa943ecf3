/*
 * Turns a loose request object into printed paper or a drawer pulse, and answers with a result
 * object. Its three operations clean the connection first and hand back a cleaning failure as it
 * came. Printing then splits in two: a Windows connection marked `grafico` is drawn as HTML by the
 * injected `dibujar`, while the others receive ESC/POS bytes through the delivery object. The
 * drawer pulse and the accent sheet exist only as bytes, so both refuse a graphic connection.
 * Errors thrown while delivering pass through `fallo`, which supplies both the logged fields and
 * the answer.
 */
import type { PuenteAparatos, RespuestaA } from '../../src/base/tipos/puente.ts';
import {
  aEscPos,
  aHtml,
  avanzar,
  CORTAR,
  canalDe,
  codificar,
  entre,
  esPin,
  fallo,
  INICIAR,
  LF,
  numero,
  objeto,
  PAGINAS,
  type Papel,
  papelDe,
  pedirPagina,
  pulsoCajon,
  resumenDe,
  sanearConexion,
  sanearDocumento,
} from '../aparatos-nucleo/index.ts';
import type { Anotar } from './bitacora.ts';
import type { Entrega } from './entrega.ts';
import type { EnFila } from './filas.ts';

/** Imprime una página en una impresora instalada, con su controlador de Windows. */
export type Dibujar = (impresora: string, html: string, papel: Papel) => Promise<void>;

const MAX_COPIAS = 3;
/**
 * Accented vowels, both cases of ñ, the opening marks and the euro sign: characters whose codes
 * vary between accent tables, so a wrong table shows at once.
 */
const FRASE_DE_ACENTOS = 'Señor ¿cuánto? áéíóú ñÑ ¡Sí! 5€';

export function crearImpresion({
  entrega: { entregar, entregarTicket },
  enFila,
  dibujar,
  anotar,
}: {
  entrega: Entrega;
  enFila: EnFila;
  dibujar?: Dibujar;
  anotar: Anotar;
}) {
  return {
    async imprimir(carga: unknown): Promise<RespuestaA<PuenteAparatos['imprimir']>> {
      const { conexion: cruda, documento: crudo, opciones, cajon: pin } = objeto(carga);
      const limpia = sanearConexion(cruda);
      if (!limpia.ok) return limpia;
      const { conexion } = limpia;
      const documento = sanearDocumento(crudo);
      if (documento.lineas.length === 0) return { ok: false, codigo: 'NadaQueImprimir' };

      const { papel: idPapel, copias: pedidas, acentos, pagina, cortar, avance, estado } = objeto(opciones);
      const papel = papelDe(idPapel);
      // Missing, zero or unreadable counts fall to 1 through `||`, and the rest is held between 1
      // and 3: 2.7 prints 2 copies, 9 prints 3.
      const copias = entre(Math.trunc(numero(pedidas)) || 1, 1, MAX_COPIAS);
      // An unusable pin means no pulse here, because the ticket matters more than the drawer.
      // `abrirCajon` falls back to pin 0 instead.
      const cajon = esPin(pin) ? pin : null;
      const inicio = Date.now();
      try {
        if (conexion.tipo === 'windows' && conexion.grafico) {
          if (!dibujar) return { ok: false, codigo: 'SoloEnLaApp' };
          const html = aHtml(documento, { papel: papel.id });
          // The whole loop is a single task in the channel's queue, so the copies stay together.
          // If one page fails, the remaining copies are skipped and the catch answers.
          await enFila(canalDe(conexion), async () => {
            for (let copia = 0; copia < copias; copia++) await dibujar(conexion.impresora, html, papel);
          });
          // El controlador de Windows no deja pasar la señal del cajón.
          return { ok: true, cajonOmitido: cajon !== null };
        }
        const ticket = { columnas: papel.columnas, acentos, pagina, cortar, avance: avance ?? undefined };
        // Only copy 0 carries the pin. With three copies and pin 0 the drawer values are 0, null,
        // null, so the drawer is pulsed once and not three times.
        const bytes = Array.from({ length: copias }, (_, copia) =>
          aEscPos(documento, { ...ticket, cajon: copia === 0 ? cajon : null }),
        );
        // The copies travel as one buffer in one delivery. The printer is asked for its state
        // unless the caller passes exactly `false`; a missing option counts as yes.
        await entregarTicket(conexion, Buffer.concat(bytes), { preguntar: estado !== false });
        anotar('ticketera', 'imprimir', {
          conexion: resumenDe(conexion),
          ok: true,
          ms: Date.now() - inicio,
          renglones: documento.lineas.length,
          cajon,
        });
        return { ok: true };
      } catch (error) {
        const falla = fallo(error);
        anotar('ticketera', 'imprimir', { conexion: resumenDe(conexion), cajon, ...falla });
        return falla;
      }
    },

    async abrirCajon(carga: unknown): Promise<RespuestaA<PuenteAparatos['cajon']>> {
      const { conexion: cruda, pin: pedido } = objeto(carga);
      const limpia = sanearConexion(cruda);
      if (!limpia.ok) return limpia;
      const { conexion } = limpia;
      if (conexion.tipo === 'windows' && conexion.grafico)
        return { ok: false, codigo: 'CajonNecesitaDirecto' };
      const pin = esPin(pedido) ? pedido : 0;
      // Built before the try so that the success and failure entries describe the same connection
      // and pin.
      const datos = { conexion: resumenDe(conexion), pin };
      try {
        await entregar(conexion, pulsoCajon(pin));
        anotar('cajon', 'abrir', { ...datos, ok: true });
        return { ok: true };
      } catch (error) {
        const falla = fallo(error);
        anotar('cajon', 'abrir', { ...datos, ...falla });
        return falla;
      }
    },

    /** La misma frase en cada tabla de acentos: la tienda escoge la que salió bien. */
    async imprimirPaginas(carga: unknown): Promise<RespuestaA<PuenteAparatos['paginas']>> {
      const limpia = sanearConexion(objeto(carga).conexion);
      if (!limpia.ok) return limpia;
      const { conexion } = limpia;
      if (conexion.tipo === 'windows' && conexion.grafico)
        return { ok: false, codigo: 'CajonNecesitaDirecto' };
      try {
        await entregar(conexion, hojaDeAcentos());
        anotar('ticketera', 'paginas', { conexion: resumenDe(conexion), ok: true });
        // The ids come back in the order of the printed blocks, since both walk `PAGINAS`.
        return { ok: true, paginas: PAGINAS.map(({ id }) => id) };
      } catch (error) {
        const falla = fallo(error);
        anotar('ticketera', 'paginas', { conexion: resumenDe(conexion), ok: false, codigo: falla.codigo });
        return falla;
      }
    },
  };
}

/**
 * Builds one block per table: select it, print its name, then the phrase encoded for that same
 * table. The selection has to come before the phrase, because the printer reads bytes with the
 * table in force. Initialising, the final feed and the cut happen once for the whole sheet.
 */
function hojaDeAcentos(): Buffer {
  const renglones = PAGINAS.flatMap((pagina) => [
    ...pedirPagina(pagina),
    ...codificar(`${pagina.nombre}:`, false),
    LF,
    ...codificar(FRASE_DE_ACENTOS, pagina.id),
    LF,
    LF,
  ]);
  return Buffer.from([...INICIAR, ...renglones, ...avanzar(4), ...CORTAR]);
}
