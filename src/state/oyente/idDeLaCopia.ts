import { doc, type Firestore, getDocFromCache, loadBundle } from '@firebase/firestore';

const RUTA = 'copia/sello';
/** Fija: no depende del reloj de la computadora. */
const HORA = '2026-01-01T00:00:00Z';

/**
 * Cada copia local lleva el suyo desde que nace. Lo que se sabe de una no vale para otra: ni para la que se baja después de
 * perderla, ni para la que Firestore usa en la memoria cuando no puede abrir la del disco.
 */
export const leerIdDeLaCopia = (db: Firestore): Promise<string> =>
  getDocFromCache(doc(db, RUTA)).then(
    (guardado) => guardado.get('sello'),
    () => {
      const id = crypto.randomUUID();
      ponerId(db, id).catch(() => {}); // si no se pudo, la próxima vez será otra copia
      return id;
    },
  );

/** Un paquete es lo único que Firestore escribe nada más en su copia. */
async function ponerId(db: Firestore, id: string): Promise<void> {
  const name = `projects/${db.app.options.projectId}/databases/(default)/documents/${RUTA}`;
  const paquete = [
    { metadata: { id, version: 1, createTime: HORA } },
    { documentMetadata: { name, readTime: HORA, exists: true } },
    { document: { name, fields: { sello: { stringValue: id } }, createTime: HORA, updateTime: HORA } },
  ].map((parte) => JSON.stringify(parte));
  await loadBundle(db, new Response(paquete.map((parte) => parte.length + parte).join('')).body!);
}
