/*
 * Ties an async device check to the effect's lifetime: cleanup turns `vigente` false, so a list
 * that arrives after unmounting or a change of store registers nothing.
 */
import { useEffect } from 'react';
import { tiendaGuardada } from '../nube/tienda.ts';
import {
  dispositivoLocal,
  latirDispositivo,
  listarDispositivos,
  registrarDispositivo,
} from './dispositivosTienda.ts';

/** La primera computadora de una tienda se da de alta sola; después, solo dice que sigue aquí. */
export function useRegistrarComputadora(lista: boolean): void {
  const tiendaId = tiendaGuardada();
  useEffect(() => {
    if (!lista || !tiendaId) return;
    let vigente = true;
    void registrar(tiendaId, () => vigente);
    return () => {
      vigente = false;
    };
  }, [lista, tiendaId]);
}

async function registrar(tiendaId: string, vigente: () => boolean): Promise<void> {
  if (dispositivoLocal(tiendaId)) {
    latirDispositivo(tiendaId);
    return;
  }
  const computadoras = await listarDispositivos(tiendaId);
  // Only a confirmed empty list registers; a null or undefined answer fails the comparison with 0
  // and nothing is written.
  if (vigente() && computadoras?.length === 0) registrarDispositivo(tiendaId, 'Computadora 1', true);
}
