import { useEffect } from 'react';
import type { ErrorDeNube } from '../errorDeNube.ts';
import { rutaDoc } from '../nube/esquema.ts';
import { useEstadoIdentidad } from '../nube/identidad.ts';
import { plataforma, quienSube, subirDocumento } from '../nube/subida.ts';
import { marcarSubido, type RegistroDeAceptacion, registroAhora, useRegistroLegal } from './aceptacion.ts';

const SUB_CONSENTIMIENTOS = 'consentimientos';
const LARGO_PLATAFORMA = 80;

let subiendo = false;

const datosParaSubir = ({ id, documentos, aceptadoEn, version }: RegistroDeAceptacion) => ({
  id,
  documentos,
  aceptadoEn,
  version,
  plataforma: plataforma().slice(0, LARGO_PLATAFORMA),
});

/** Deja constancia en la tienda de lo que se aceptó en esta computadora. Contesta si la dejó. */
export async function subirAceptacion(): Promise<boolean> {
  const registro = registroAhora();
  if (!registro?.id || subiendo) return false;
  subiendo = true;
  try {
    const tiendaId = (await quienSube())?.tiendaId;
    if (!tiendaId || registro.subidoA[tiendaId]) return false;
    const ruta = rutaDoc(tiendaId, SUB_CONSENTIMIENTOS, registro.id);
    await subirDocumento(ruta, datosParaSubir(registro), 'registrado');
    marcarSubido(registro.id, tiendaId);
    return true;
  } catch (error) {
    const { code, message } = error as ErrorDeNube;
    console.error('[consentimiento] no se pudo subir:', code ?? message);
    return false;
  } finally {
    subiendo = false;
  }
}

/** Lo aceptado llega a la tienda en cuanto la hay, y otra vez si se acepta algo nuevo. */
export function useSubirAceptacion(): void {
  const { tiendaId } = useEstadoIdentidad();
  const id = useRegistroLegal()?.id;
  useEffect(() => {
    if (tiendaId && id) void subirAceptacion();
  }, [tiendaId, id]);
}
