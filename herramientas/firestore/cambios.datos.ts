/**
 * La versión de `@firebase/firestore` para la que se escribieron. Cada una abrevia los nombres a su manera: en
 * `common-*.esm.js.map` están enteros. Si la función no cambió basta traducirlos, también en lo que va en su lugar: que
 * el texto siga ahí no dice que signifiquen lo mismo.
 */
export const VERSION = '4.21.0';

/**
 * Lo que se le cambia a Firestore para que una tienda de 20,000 productos abra y venda sin trabarse: el texto exacto
 * de la versión instalada y lo que va en su lugar. Sin estos cambios funciona igual, nada más que despacio y
 * con el doble de memoria; el último corrige una falla.
 */
export const CAMBIOS: readonly [texto: string, nuevo: string][] = [
  // Las rutas de una misma colección empiezan igual: no hace falta compararlas letra por letra. Abre en la mitad.
  ['static compareSegments(e, t) {', 'static compareSegments(e, t) { if (e === t) return 0;'],

  // Qué documentos entrega una consulta, de una sola lectura y no uno por uno: medio segundo menos al abrir.
  [
    `let i = __PRIVATE_documentKeySet();
        return r.oi({
            range: n,
            _i: true
        }, (e, t, n) => {
            const r = __PRIVATE_decodeResourcePath(e[1]), s = new Ee(r);
            i = i.add(s);
        }).next(() => i);`,
    `return __PRIVATE_wrapRequest(r.store.getAllKeys(n)).next((claves) =>
            claves.reduce((i, [, ruta]) => i.add(new Ee(__PRIVATE_decodeResourcePath(ruta))), __PRIVATE_documentKeySet()));`,
  ],

  // Luego los lee con un cursor, que va por uno hasta que llega el anterior. Pedidos de cien en cien tardan la mitad; todos
  // juntos no tardan menos, y el navegador guarda cientos de megas de peticiones.
  [
    `_o(e, t, n) {
        if (t.isEmpty()) return PersistencePromise.resolve();
        let r = new SortedSet(__PRIVATE_dbKeyComparator);
        t.forEach(e => r = r.add(e));
        const i = IDBKeyRange.bound(__PRIVATE_dbKey(r.first()), __PRIVATE_dbKey(r.last())), s = r.getIterator();
        let _ = s.getNext();
        return __PRIVATE_remoteDocumentsStore(e).oi({
            index: ii,
            range: i
        }, (e, t, r) => {
            const i = Ee.fromSegments([ ...t.prefixPath, t.collectionGroup, t.documentId ]);
            // Go through keys not found in cache.
                        for (;_ && __PRIVATE_dbKeyComparator(_, i) < 0; ) n(_, null), _ = s.getNext();
            _ && _.isEqual(i) && (
            // Key found in cache.
            n(_, t), _ = s.hasNext() ? s.getNext() : null), 
            // Skip to the next key (if there is one).
            _ ? r.ti(__PRIVATE_dbKey(_)) : r.done();
        }).next(() => {
            // The rest of the keys are not in the cache. One case where \`iterate\`
            // above won't go through them is when the cache is empty.
            for (;_; ) n(_, null), _ = s.hasNext() ? s.getNext() : null;
        });
    }`,
    `_o(e, t, n) {
        const indice = __PRIVATE_remoteDocumentsStore(e).store.index(ii), faltan = t.toArray();
        return PersistencePromise.doWhile(() => faltan.length > 0, () =>
            PersistencePromise.forEach(faltan.splice(-100), (clave) =>
                __PRIVATE_wrapRequest(indice.get(__PRIVATE_dbKey(clave))).next((guardado) => n(clave, guardado ?? null))));
    }`,
  ],

  // Con cada venta busca, entre todos los documentos, los que ya no estén en la nube. Si tiene tantos como ella dice,
  // no sobra ninguno: esta computadora no escribe por aquí. Cada venta trabaja menos de la mitad.
  [
    'if (!this.current) return [];',
    'if (!this.current || (this.Il.isEmpty() && this.Tl.size === this.Al.size)) return [];',
  ],

  // Apunta cuándo se usó cada documento, para saber cuáles borrar. Aquí no se borran de uno en uno: lo que llega se
  // guarda en la mitad de tiempo.
  [
    'function __PRIVATE_writeSentinelKey(e, t) {',
    'function __PRIVATE_writeSentinelKey(e, t) { return PersistencePromise.resolve();',
  ],

  // Una consulta con condiciones recuerda hasta cuándo revisó, pero casi nunca lo escribe: al otro día vuelve a leer
  // todas las ventas guardadas, por cada semana que se pide. Se escribe una vez al abrir, porque las semanas que
  // llegaron después también se leerían de nuevo, y luego cada hora.
  [
    'n.nu = n.nu.insert(t, i);',
    `n.nu = n.nu.insert(t, i);
                const previa = e.lastLimboFreeSnapshotVersion;
                const yaEscritas = (n.yaEscritas ??= new Set());
                if (r.compareTo(previa) > 0 && (!yaEscritas.has(t) || r.timestamp.seconds - previa.timestamp.seconds > 3600)) {
                    yaEscritas.add(t);
                    await n.persistence.runTransaction("revisado", "readwrite", (paso) => n.Qo.updateTargetData(paso, i)).catch(() => {});
                }`,
  ],

  // Recuerda entero cada documento que entrega: cientos de megas que la página ya tiene. Quien lo leyó puede soltarlo,
  // menos los campos por los que se ordena su consulta. Cada consulta tiene el suyo, porque otra puede no haberlo leído,
  // y para saber si cambió basta la versión.
  [
    'class MutableDocument {',
    `class DatosSueltos {
    constructor(campos) { this.campos = campos; }
    field(ruta) { return this.campos[ruta.lastSegment()] ?? null; }
    get value() { throw new Error('Ese documento ya se entregó, y se soltó.'); }
}
class MutableDocument {
    soltar(campos) {
        const { fields } = this.data.value.mapValue;
        this.data = new DatosSueltos(Object.fromEntries(campos.map((campo) => [campo, fields[campo]])));
    }`,
  ],
  [
    'c = __PRIVATE_queryOrPipelineMatches(this.query, t) ? t : null',
    `c = __PRIVATE_queryOrPipelineMatches(this.query, t)
                ? new MutableDocument(t.key, t.documentType, t.version, t.readTime, t.createTime, t.data, t.documentState)
                : null`,
  ],
  ['u.data.isEqual(c.data) ? l !== E', 'u.version.isEqual(c.version) ? l !== E'],

  // Con el disco lleno da por recibido lo que no pudo guardar, y lo que hicieron las otras cajas no se ve hasta abrir
  // otra vez. Así lo vuelve a intentar.
  [
    'return e.remoteSyncer.applyRemoteEvent(r);',
    'return __PRIVATE_executeWithRecovery(e, () => e.remoteSyncer.applyRemoteEvent(r));',
  ],
];
