import { randomUUID } from 'node:crypto';
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { clearInterval, setInterval } from 'node:timers';
import { Registros } from './accesos/registros.ts';
import type { Almacen } from './almacen.ts';
import { aCampos, type Campos, deCampos } from './valores.ts';

export interface Correo {
  para: string;
  asunto: string;
  cuerpo: string;
  /** Algo que solo se ve al tocar un botón, para que nadie lo lea de reojo. */
  oculto?: { boton: string; texto: string };
}

/** Por donde el servicio manda correos. */
export interface Buzon {
  entregar(correo: Correo): void;
}

/** La nube local no manda nada afuera: deja cada correo en un archivo que se abre con el navegador. */
export class BuzonLocal implements Buzon {
  readonly entregados: Correo[] = [];
  readonly #carpeta: string | null;
  readonly #anotar: (renglon: string) => void;

  constructor(carpeta: string | undefined, anotar: (renglon: string) => void) {
    this.#carpeta = carpeta ? join(carpeta, 'correos') : null;
    this.#anotar = anotar;
  }

  entregar(correo: Correo): void {
    this.entregados.push(correo);
    if (this.#carpeta) {
      mkdirSync(this.#carpeta, { recursive: true, mode: 0o700 });
      const nombre = `${new Date().toISOString().replaceAll(':', '-')}_${randomUUID().slice(0, 8)}.html`;
      writeFileSync(join(this.#carpeta, nombre), comoPagina(correo), { mode: 0o600 });
    }
    this.#anotar(`Correo para ${correo.para}: ${correo.asunto}`);
  }
}

const ENTIDADES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const escapar = (texto: string) => texto.replace(/[&<>"]/g, (letra) => ENTIDADES[letra]!);

const comoPagina = ({ para, asunto, cuerpo, oculto }: Correo) => `<!doctype html>
<html lang="es-MX">
<meta charset="utf-8">
<title>${escapar(asunto)}</title>
<body style="font: 16px/1.5 system-ui; max-width: 36rem; margin: 2rem auto; padding: 0 1rem">
<p><small>Para ${escapar(para)}</small></p>
<h1 style="font-size: 1.25rem">${escapar(asunto)}</h1>
<p style="white-space: pre-wrap">${escapar(cuerpo)}</p>
${oculto ? `<details><summary>${escapar(oculto.boton)}</summary><p style="font-size: 2rem">${escapar(oculto.texto)}</p></details>` : ''}
</body>
</html>
`;

const ES_CORREO = /^tiendas\/[^/]+\/cola_correos\/[^/]+$/;

const REPASO_MS = 60_000;

/**
 * Entrega los correos que las tiendas dejan en su cola, también los que quedaron de antes. Los que pasan del tope
 * de su tienda, o fallan, esperan al siguiente repaso.
 */
export function repartirCorreos(almacen: Almacen, buzon: Buzon, reloj: () => number) {
  const esperan = new Set(almacen.rutas(ES_CORREO));
  const marcar = (ruta: string, campos: Campos, estado: string, intentos: unknown) =>
    almacen.confirmar([{ ruta, tipo: 'poner', campos: { ...campos, ...aCampos({ estado, intentos }) } }]);

  const repartir = (ruta: string) => {
    const campos = almacen.leer(ruta)?.campos;
    const { para, asunto, cuerpo, estado, intentos } = deCampos(campos ?? {});
    if (!campos || (estado !== 'pendiente' && estado !== 'enviando')) return void esperan.delete(ruta);
    const registros = new Registros(almacen, ruta.split('/')[1]!);
    if (!registros.cabe('correo', '', reloj())) return;
    const van = Number(intentos) + 1;
    try {
      marcar(ruta, campos, 'enviando', van);
      buzon.entregar({ para: String(para), asunto: String(asunto), cuerpo: String(cuerpo) });
      registros.contar('correo', '', reloj());
      marcar(ruta, campos, 'enviado', van);
      esperan.delete(ruta);
    } catch (error) {
      console.error(`[nube] No se pudo dejar un correo: ${(error as Error).message}`);
    }
  };
  const repasar = () => {
    for (const ruta of esperan) repartir(ruta);
  };

  // El reparto escribe en la base, así que espera a que termine la escritura que lo provocó.
  const dejarDeVer = almacen.alConfirmar((cambios) => {
    for (const { ruta, antes, ahora } of cambios) {
      if (antes || !ahora || !ES_CORREO.test(ruta)) continue;
      esperan.add(ruta);
      queueMicrotask(() => repartir(ruta));
    }
  });
  const cadaRato = setInterval(repasar, REPASO_MS).unref();
  repasar();
  return {
    repasar,
    terminar(): void {
      dejarDeVer();
      clearInterval(cadaRato);
    },
  };
}
