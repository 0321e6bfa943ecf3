import type { Plugin } from 'vite';

/**
 * Con cada venta, Firestore vuelve a revisar uno por uno todos los documentos que la página escucha, tres
 * veces: con 20,000 productos son 0.6 segundos de pantalla congelada por venta. Aquí se le enseña a revisar
 * solo los que cambiaron. Busca "limbo" en el paquete: sus autores lo tienen apuntado como pendiente.
 *
 * Cambia el texto exacto de la versión instalada. Si al actualizarla ya no está, la construcción se detiene:
 * quita este archivo si el paquete ya lo resolvió, o pon al día los textos.
 */
const CAMBIOS: [texto: string, nuevo: string][] = [
  // Las rutas de una misma colección empiezan igual: no hace falta compararlas letra por letra.
  ['static compareSegments(e, t) {', 'static compareSegments(e, t) { if (e === t) return 0;'],
  ['t && !r ? this.oc() : []', 't && !r ? this.oc(s, n) : []'],
  ['    oc() {\n', '    oc(cambios, objetivo) {\n'],
  ['if (!this.current) return [];', 'if (!this.current) return this.revisado = !1, [];'],
  [
    `this.Hu = __PRIVATE_documentKeySet(), this.Yu.forEach((e => {
            this.uc(e.key) && (this.Hu = this.Hu.add(e.key));
        }));`,
    `const revisar = (clave) => { this.Hu = this.uc(clave) ? this.Hu.add(clave) : this.Hu.delete(clave); };
        if (this.revisado) {
            cambios.forEach((cambio) => revisar(cambio.doc.key));
            objetivo?.addedDocuments.forEach(revisar);
            objetivo?.removedDocuments.forEach(revisar);
        } else {
            this.revisado = !0;
            this.Hu = __PRIVATE_documentKeySet();
            this.Yu.forEach((documento) => { this.uc(documento.key) && (this.Hu = this.Hu.add(documento.key)); });
        }`,
  ],
  [
    'this.zu = e.Wo, this.Hu = __PRIVATE_documentKeySet();',
    'this.revisado = !1, this.zu = e.Wo, this.Hu = __PRIVATE_documentKeySet();',
  ],
];

export function aligerarFirestore(): Plugin {
  return {
    name: 'aligerar-firestore',
    transform(codigo, archivo) {
      if (!/@firebase[\\/]firestore[\\/]dist[\\/]common-\w+\.esm\.js/.test(archivo)) return null;
      let nuevo = codigo;
      for (const [texto, cambio] of CAMBIOS) {
        if (nuevo.split(texto).length !== 2) {
          this.error('Firestore cambió de versión: revisa herramientas/aligerar-firestore.ts.');
        }
        nuevo = nuevo.replace(texto, () => cambio);
      }
      return { code: nuevo, map: null };
    },
  };
}
