import type { CodigoAparato, LecturaPeso } from '../../base/tipos/aparatos.ts';
import { leerAjustesAparatos } from './ajustes.ts';
import { basculaLista, pedidoBascula } from './listos.ts';
import { pedirAAparatos, puenteAparatos } from './puente.ts';
import { reportarFalloAparato } from './reportes.ts';

export type PesoEnVivo = Pick<LecturaPeso, 'kg' | 'estable' | 'aviso'> & { error?: CodigoAparato };

/** Sigue el peso que hay en el plato; da cómo dejar de hacerlo. */
export function escucharBascula(
  alPeso: (lectura: PesoEnVivo) => void,
  ajustes = leerAjustesAparatos(),
): () => void {
  const puente = puenteAparatos();
  if (!puente || !basculaLista(ajustes)) return () => {};
  let viva = true;
  let reportada = false;

  const fallar = (error: CodigoAparato) => {
    alPeso({ kg: null, estable: false, aviso: null, error });
    // Callada solo es que no le han puesto nada, o que está apagada.
    if (reportada || error === 'BasculaCallada') return;
    reportada = true;
    void reportarFalloAparato('bascula', { ok: false, codigo: error }, ajustes);
  };
  const dejarDeOir = puente.alPeso((lectura) => {
    if (!viva) return;
    if ('error' in lectura) fallar(lectura.error as CodigoAparato);
    else alPeso(lectura);
  });
  const empezando = pedirAAparatos('escuchar', pedidoBascula(ajustes.bascula)).then((respuesta) => {
    if (!respuesta.ok && viva) fallar(respuesta.codigo);
    return respuesta.ok;
  });

  return () => {
    if (!viva) return;
    viva = false;
    dejarDeOir();
    // Quien no empezó no se despide: soltaría la báscula de otro.
    void empezando.then(async (empezo) => {
      if (empezo) await pedirAAparatos('detener');
    });
  };
}
