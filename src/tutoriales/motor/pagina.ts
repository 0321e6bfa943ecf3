import { esCampoDeTexto, ponerValorNativo } from '../../ui/componentes/comunes/campos.ts';
import { cerrarListas, seccionALaVista } from './deshacer.ts';
import { esperarObjetivo, loQueDice } from './objetivos.ts';
import { esperarDeVerdad } from './ritmo.ts';

/**
 * Lo que la persona tenía puesto en la página: la pestaña, los filtros y lo que buscaba. Un recorrido la enseña como recién
 * abierta, y al final se regresa.
 */

/** La pestaña abierta, y el grupo de ajustes. */
const ABIERTA = ':is([data-guia^="tab-"][aria-selected="true"], [data-guia^="cfg-"][aria-current])';
/** De qué se ve la lista: al apretarlo salen las opciones. En Configuración se ven iguales, pero guardan lo que se elija. */
const FILTRO = ':is(.pos [aria-label="Categoría"], .inv-buscar .sel-btn, [data-guia="fc-filtro"] .sel-btn)';
const OPCION = '.cu-op, .sel-op';
/** Donde se busca o se anota algo de paso. Los demás campos de una página guardan lo que se escriba. */
const CAMPO = 'input:is([aria-label^="Buscar"], [aria-label="Producto que buscó el cliente"])';

/** Lo que tarda en verse lo que se apretó. */
const SE_VE_MS = 120;
const SE_DIBUJA_MS = 1000;

const enPagina = <E extends HTMLElement>(selector: string): E[] => [
  ...document.querySelectorAll<E>(`.page:not([data-se-va]) ${selector}`),
];
const campos = () =>
  enPagina<HTMLInputElement>(CAMPO).map((campo) => [campo.getAttribute('aria-label'), campo] as const);

async function apretar(boton: HTMLElement): Promise<void> {
  boton.click();
  await esperarDeVerdad(SE_VE_MS);
}

async function elegirOtraVez(boton: HTMLElement, dicho: string): Promise<void> {
  await apretar(boton);
  const opcion = [...document.querySelectorAll<HTMLElement>(OPCION)].find((una) => loQueDice(una) === dicho);
  if (opcion) await apretar(opcion);
  else cerrarListas();
}

/** Contesta cómo dejarla igual. */
export function recordarPagina(): () => Promise<void> {
  const modulo = seccionALaVista();
  const dondeBuscaba = campos().find(([, campo]) => campo === document.activeElement)?.[0];
  const abiertas = enPagina(ABIERTA).map(({ dataset }) => dataset.guia);
  const elegidos = enPagina(FILTRO).map(loQueDice);
  const escritos = new Map(campos().map(([nombre, { value }]) => [nombre, value]));
  // Con una búsqueda puesta, lo que se va a enseñar no estaría a la vista.
  for (const [, campo] of campos()) ponerValorNativo(campo, '');

  return async () => {
    if (seccionALaVista() !== modulo) return;
    for (const guia of abiertas) {
      const boton = enPagina(`[data-guia="${guia}"]`)[0];
      if (boton && !enPagina(ABIERTA).includes(boton)) await apretar(boton);
    }
    for (const [i, dicho] of elegidos.entries()) {
      const boton = enPagina(FILTRO)[i];
      if (boton && loQueDice(boton) !== dicho) await elegirOtraVez(boton, dicho);
    }
    for (const [nombre, escrito] of escritos) {
      if (!escrito) continue;
      // La pestaña que se acaba de abrir puede tardar en dibujarse.
      const [campo] = await esperarObjetivo(`.page [aria-label="${nombre}"]`, SE_DIBUJA_MS);
      if (esCampoDeTexto(campo)) ponerValorNativo(campo, escrito);
    }
    // Su pestaña pudo dibujarse de nuevo.
    if (dondeBuscaba)
      campos()
        .find(([nombre]) => nombre === dondeBuscaba)?.[1]
        .focus({ preventScroll: true });
  };
}
