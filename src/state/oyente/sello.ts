import { doc, type Firestore, getDocFromCache, loadBundle } from '@firebase/firestore';

const RUTA = 'copia/sello';
/** Fija: no depende del reloj de la computadora. */
const HORA = '2026-01-01T00:00:00Z';

/**
 * Cada copia local lleva el suyo desde que nace. Lo que se sabe de una no vale para otra: ni para la que se baja después de
 * perderla, ni para la que Firestore usa en la memoria cuando no puede abrir la del disco.
 */
export const leerSello = (db: Firestore): Promise<string> =>
  getDocFromCache(doc(db, RUTA)).then(
    (guardado) => guardado.get('sello'),
    () => {
      const sello = crypto.randomUUID();
      sellar(db, sello).catch(() => {}); // si no se pudo, la próxima vez será otra copia
      return sello;
    },
  );

/** Un paquete es lo único que Firestore escribe nada más en su copia. */
async function sellar(db: Firestore, sello: string): Promise<void> {
  const name = `projects/${db.app.options.projectId}/databases/(default)/documents/${RUTA}`;
  const paquete = [
    { metadata: { id: sello, version: 1, createTime: HORA } },
    { documentMetadata: { name, readTime: HORA, exists: true } },
    { document: { name, fields: { sello: { stringValue: sello } }, createTime: HORA, updateTime: HORA } },
  ].map((parte) => JSON.stringify(parte));
  await loadBundle(db, new Response(paquete.map((parte) => parte.length + parte).join('')).body!);
}
