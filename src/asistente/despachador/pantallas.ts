import { ATAJOS } from '../../reglas/configuracion/atajos.datos.ts';
import type { SolicitudDeNavegacion } from '../../reglas/configuracion/solicitudes.ts';
import { textoParaBuscar } from '../../reglas/palabras/textoBusqueda.ts';

export interface PantallaParaIA {
  id: string;
  nombre: string;
  desc: string;
  destino: SolicitudDeNavegacion;
}

/** A dónde puede llevar el asistente: lo mismo que abre una tecla. */
export const PANTALLAS_PARA_IA: readonly PantallaParaIA[] = ATAJOS.flatMap((atajo) => {
  const { id, nombre, desc } = atajo;
  if (atajo.tipo === 'modulo') return [{ id, nombre, desc, destino: { modulo: atajo.modulo } }];
  return atajo.tipo === 'destino' ? [{ id, nombre, desc, destino: atajo.destino }] : [];
});

/** Por su id ("ir-pos" o solo "pos") o por el nombre que se lee en el menú. */
export function buscarPantalla(nombre: unknown): PantallaParaIA | null {
  const buscado = textoParaBuscar(nombre);
  if (!buscado) return null;
  const maneras: ((pantalla: PantallaParaIA) => string)[] = [
    ({ id }) => textoParaBuscar(id),
    ({ id }) => textoParaBuscar(id).replace(/^ir /, ''),
    (pantalla) => textoParaBuscar(pantalla.nombre),
  ];
  for (const manera of maneras) {
    const hallada = PANTALLAS_PARA_IA.find((pantalla) => manera(pantalla) === buscado);
    if (hallada) return hallada;
  }
  return null;
}
