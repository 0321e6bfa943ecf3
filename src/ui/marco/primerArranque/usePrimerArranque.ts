import { useEffect } from 'react';
import { estadoFirebase } from '../../../state/nube/ajustes.ts';
import { useEstadoIdentidad } from '../../../state/nube/identidad.ts';
import { esDeUnaTienda, tiendaGuardada } from '../../../state/nube/recordada.ts';
import { useEntorno } from '../../../state/publicar/EntornoDatos.tsx';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { crearValorVivo, useValorVivo } from '../../../state/valorVivo.ts';
import { decidirPaso, type PasoDeInicio, type SituacionAlAbrir } from './decidirPaso.ts';

// Duran lo que la página: la tienda se monta de nuevo al cambiar de identidad.
const pedido = crearValorVivo<SituacionAlAbrir['pedido']>(() => null);
const tiendasAbiertas = new Set<string>();

/** La computadora es de una tienda, y la página no pudo abrirla a su nombre. */
export function useSinIdentidad(): boolean {
  const { repositorio } = useEntorno();
  return repositorio === null && esDeUnaTienda() && estadoFirebase().listo;
}

export const verTiendaDePrueba = (): void => pedido.poner('tienda de prueba');
export const escribirLlave = (): void => pedido.poner('llave');

/** Qué paso del primer arranque tapa la ventana; null cuando ninguno. */
export function usePrimerArranque(): PasoDeInicio | null {
  const identidadDelEquipo = useEstadoIdentidad();
  const { identidad, protegido, sesion, puede } = useStore((t) => ({
    identidad: t.config.identidad,
    protegido: t.protegido,
    sesion: t.sesion,
    puede: t.puede,
  }));
  const tiendaId = tiendaGuardada();
  const hayAlguien = !protegido || sesion !== null;
  const paso = decidirPaso({
    identidadDelEquipo,
    tiendaId,
    sinIdentidad: useSinIdentidad(),
    identidad,
    puedeGuardar: hayAlguien && puede('configuracion'),
    yaEntro: tiendaId !== null && tiendasAbiertas.has(tiendaId),
    pedido: useValorVivo(pedido),
  });

  const { comprobado } = identidadDelEquipo;
  useEffect(() => {
    if (comprobado && tiendaId && hayAlguien && paso === null) tiendasAbiertas.add(tiendaId);
  }, [comprobado, tiendaId, hayAlguien, paso]);
  return paso;
}
