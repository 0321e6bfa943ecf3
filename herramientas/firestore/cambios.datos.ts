/** Texto exacto de la versión instalada y lo que va en su lugar. */
type Cambio = [texto: string, nuevo: string];

/**
 * Con cada venta, Firestore vuelve a revisar uno por uno todos los documentos que la página escucha, tres
 * veces: con 20,000 productos son 0.6 segundos de pantalla congelada por venta. Aquí se le enseña a revisar
 * solo los que cambiaron. Busca "limbo" en el paquete: sus autores lo tienen apuntado como pendiente.
 */
export const AL_VENDER: Cambio[] = [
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
            // Las dos listas van en el mismo orden: se recorren juntas, sin buscar cada clave en la otra.
            const remotas = this.zu.getIterator();
            const siguiente = () => remotas.hasNext() ? remotas.getNext() : null;
            let remota = siguiente();
            this.Yu.keyedMap.forEach((clave, documento) => {
                let orden = 1;
                while (remota && (orden = DocumentKey.comparator(remota, clave)) < 0) remota = siguiente();
                if ((!remota || 0 !== orden) && !documento.hasLocalMutations) this.Hu = this.Hu.add(clave);
            });
        }`,
  ],
  [
    'this.zu = e.Wo, this.Hu = __PRIVATE_documentKeySet();',
    'this.revisado = !1, this.zu = e.Wo, this.Hu = __PRIVATE_documentKeySet();',
  ],
];

/**
 * Al abrir, Firestore saca su copia local de uno en uno y como objetos: una tienda de tres años tarda diez
 * segundos. Aquí la saca por tandas, de documentos guardados como texto que se abren cuando alguien los pide.
 */
export const AL_ABRIR: Cambio[] = [
  [
    'class ObjectValue {',
    `class ObjectValue {
    static guardado(guardado) { return new __TARVI_ObjectValueGuardado(guardado); }
    valoresGuardados() { return null; }
    enTexto() { return __TARVI_aTexto(this.value.mapValue.fields ?? {}); }`,
  ],
  [
    `/**
 * Returns a FieldMask built from all fields in a MapValue.
 */`,
    `class __TARVI_ObjectValueGuardado extends ObjectValue {
    constructor(guardado) { super(null), this.guardado = guardado; }
    get value() { return this.abierto ??= { mapValue: { fields: __TARVI_aCampos(this.guardado) } }; }
    set value(valor) { this.abierto = valor; }
    // Ya abierto pudo cambiar: el texto deja de valer.
    enTexto() { return this.abierto ? super.enTexto() : this.guardado; }
    valoresGuardados() {
        if (this.abierto) return null;
        const { partes } = this;
        this.partes = null;
        return __TARVI_aValores(this.guardado, partes);
    }
    // Las consultas solo ven la fecha o la deuda: por ellas no se abre todo.
    field(ruta) {
        if (this.abierto || 1 !== ruta.length) return super.field(ruta);
        const campo = ruta.lastSegment();
        this.vistos ??= new Map;
        if (!this.vistos.has(campo)) this.vistos.set(campo, __TARVI_aCampo(this.guardado, this.partes ??= JSON.parse(this.guardado.texto), campo));
        return this.vistos.get(campo);
    }
    isEqual(otro) { return (!this.abierto && !otro.abierto && otro.guardado && __TARVI_sonElMismo(this.guardado, otro.guardado)) || super.isEqual(otro); }
    clone() { return this.abierto ? super.clone() : ObjectValue.guardado(this.guardado); }
}

/**
 * Returns a FieldMask built from all fields in a MapValue.
 */`,
  ],
  // La página toma los valores sin pasar por los objetos de Firestore.
  [
    `    data(e = {}) {
        if (this._document) {
            if (this._converter) {`,
    `    valoresGuardados() { return this._document?.data.valoresGuardados() ?? null; }
    data(e = {}) {
        if (this._document) {
            if (this._converter) {`,
  ],
  [
    `if (t.document) n = fromDocument(`,
    `if (t.document?.texto) {
        const version = (([segundos, nanos]) => SnapshotVersion.fromTimestamp(new Timestamp(segundos, nanos)));
        n = MutableDocument.newFoundDocument(DocumentKey.fromSegments([ ...t.prefixPath, t.collectionGroup, t.documentId ]), version(t.document.version), version(t.document.creado), ObjectValue.guardado(t.document));
        if (t.hasCommittedMutations) n.setHasCommittedMutations();
    } else if (t.document) n = fromDocument(`,
  ],
  [
    `if (t.isFoundDocument()) r.document = function`,
    `const guardado = t.isFoundDocument() ? t.data.enTexto() : null;
    if (guardado) r.document = {
        texto: guardado.texto,
        aparte: guardado.aparte,
        version: __PRIVATE_toDbTimestampKey(t.version),
        creado: __PRIVATE_toDbTimestampKey(t.createTime)
    }; else if (t.isFoundDocument()) r.document = function`,
  ],
  [
    'return JSON.stringify(t).length;',
    'return t.texto ? t.texto.length + Object.values(t.aparte).join("").length : JSON.stringify(t).length;',
  ],
  // Después de un apagón las colecciones vacías esperan a la nube, aunque la copia local ya sepa que lo están.
  [
    `_ = new __PRIVATE_View(t, s.Wo), o = _.Xu(s.documents)`,
    `_ = Object.assign(new __PRIVATE_View(t, s.Wo), { hasCachedResults: i.approximateByteSize() > 0 }), o = _.Xu(s.documents)`,
  ],
  // Mientras se acomodan las claves de una colección, sus documentos ya vienen en camino.
  [
    `let i = SnapshotVersion.min(), s = __PRIVATE_documentKeySet();
    return r.persistence.runTransaction("Execute query",`,
    `let i = SnapshotVersion.min(), s = __PRIVATE_documentKeySet(), adelantados = null;
    const entera = !__PRIVATE_isPipeline(t) && __PRIVATE_queryMatchesAllDocuments(t), consulta = t;
    return r.persistence.runTransaction("Execute query",`,
  ],
  [
    `if (t) return i = t.lastLimboFreeSnapshotVersion, r.V_.getMatchingKeysForTargetId(e, t.targetId).next((e => {
            s = e;
        }));
    })).next((() => r.No.`,
    `if (t) {
            i = t.lastLimboFreeSnapshotVersion;
            const claves = r.V_.getMatchingKeysForTargetId(e, t.targetId);
            if (entera) adelantados = r.No.getDocumentsMatchingQuery(e, consulta, i, s);
            return claves.next((e => {
                s = e;
            }));
        }
    })).next((() => adelantados ?? r.No.`,
  ],
  // Qué documentos entrega cada consulta.
  [
    `return r.Hn({
            range: n,
            jn: true
        }, ((e, t, n) => {
            const r = __PRIVATE_decodeResourcePath(e[1]), s = new DocumentKey(r);
            i = i.add(s);
        })).next((() => i));`,
    `return __PRIVATE_wrapRequest(r.store.getAllKeys(n)).next((claves) => {
            return i.copy(__TARVI_mapaDe(claves.map((([, ruta]) => [ new DocumentKey(__PRIVATE_decodeResourcePath(ruta)), true ]))));
        });`,
  ],
  // Los documentos de una consulta con condiciones, como las ventas desde una fecha.
  [
    `Us(e, t, n) {
        if (t.isEmpty()) return PersistencePromise.resolve();`,
    `porTandas(e, claves, entregar) {
        const documentos = __PRIVATE_remoteDocumentsStore(e).store.index(rn);
        const llaves = [];
        claves.forEach((clave) => llaves.push(clave));
        const orden = llaves.toSorted(__PRIVATE_dbKeyComparator);
        const rango = IDBKeyRange.bound(__PRIVATE_dbKey(orden[0]), __PRIVATE_dbKey(orden.at(-1)));
        return __PRIVATE_wrapRequest(documentos.count(rango)).next((cuantos) => {
            // Si casi todos los guardados son ajenos, cuesta menos pedir uno por uno los que tocan.
            if (cuantos > 4 * llaves.length) {
                return PersistencePromise.waitFor(llaves.map((clave) =>
                    __PRIVATE_wrapRequest(documentos.get(__PRIVATE_dbKey(clave))).next((guardado) => entregar(clave, guardado ?? null))));
            }
            return __PRIVATE_wrapRequest(documentos.getAll(rango)).next((guardados) => {
                const porRuta = new Map(guardados.map((g) => [[...g.prefixPath, g.collectionGroup, g.documentId].join('/'), g]));
                for (const clave of llaves) entregar(clave, porRuta.get(clave.path.canonicalString()) ?? null);
            });
        });
    }
    Us(e, t, n) {
        if (t.isEmpty()) return PersistencePromise.resolve();
        if (t.size > 50) return this.porTandas(e, t, n);`,
  ],
  // Lo que esta computadora escribió y la nube todavía no confirma: casi siempre es nada o muy poco.
  [
    `__PRIVATE_fromDbDocumentOverlay(this.serializer, e) : null));
    }
    getOverlays(e, t) {
        const n = __PRIVATE_newOverlayMap();`,
    `__PRIVATE_fromDbDocumentOverlay(this.serializer, e) : null));
    }
    getOverlays(e, t) {
        const n = __PRIVATE_newOverlayMap();
        if (t.length > 50) return __PRIVATE_documentOverlayStore(e).Qn(IDBKeyRange.bound([this.userId], [this.userId, []])).next((guardados) => {
            const pedidas = new Set(guardados.length > 0 ? t.map(String) : []);
            for (const guardado of guardados) {
                const cambio = __PRIVATE_fromDbDocumentOverlay(this.serializer, guardado);
                if (pedidas.has(String(cambio.getKey()))) n.set(cambio.getKey(), cambio);
            }
            return n;
        });`,
  ],
  // Los conjuntos ordenados se arman de una vez.
  [
    `const nt = new SortedMap(DocumentKey.comparator);`,
    `function __TARVI_mapaOrdenado(comparar, pares) {
        const orden = pares.sort(((a, b) => comparar(a[0], b[0])));
        const raiz = __TARVI_armarArbol(orden.length, ((lugar, rojo, izquierdo, derecho) => new LLRBNode(orden[lugar][0], orden[lugar][1], rojo, izquierdo, derecho)));
        return new SortedMap(comparar, raiz);
    }
    const __TARVI_mapaDe = (pares) => __TARVI_mapaOrdenado(DocumentKey.comparator, pares);
    const nt = new SortedMap(DocumentKey.comparator);`,
  ],
  [
    `let n = __PRIVATE_mutableDocumentMap();
            for (const i of e) {`,
    `const n = [];
            for (const i of e) {`,
  ],
  [
    `                n = n.insert(e.key, e));
            }
            return n;`,
    `                n.push([ e.key, e ]));
            }
            return __TARVI_mapaDe(n);`,
  ],
  [
    `        let r = documentMap();
        return t.forEach(((t, i) => {
            const s = e.get(t);`,
    `        const r = [];
        return t.forEach(((t, i) => {
            const s = e.get(t);`,
  ],
  [
    `            n(i) && (r = r.insert(t, i));
        })), r;`,
    `            n(i) && r.push([ t, i ]);
        })), __TARVI_mapaDe(r);`,
  ],
  [
    `    /** Inserts or updates a document with the same key */    add(e) {`,
    `    conTodos(pares) {
        return this.copy(__TARVI_mapaDe(pares), __TARVI_mapaOrdenado(this.comparator, pares.map((([, documento]) => [ documento, null ]))));
    }
    add(e) {`,
  ],
  [
    `Xu(e, t) {
`,
    `primeraVez(documentos) {
        const pares = [], cambios = new __PRIVATE_DocumentChangeSet;
        let mutatedKeys = this.mutatedKeys;
        documentos.forEach(((clave, documento) => {
            if (!__PRIVATE_queryOrPipelineMatches(this.query, documento)) return;
            pares.push([ clave, documento ]);
            if (documento.hasLocalMutations) mutatedKeys = mutatedKeys.add(clave);
        }));
        cambios.pu = __TARVI_mapaDe(pares.map((([clave, doc]) => [ clave, { type: 0, doc } ])));
        return { Yu: this.Yu.conTodos(pares), ec: cambios, Oo: false, mutatedKeys };
    }
    Xu(e, t) {
        if (!t && this.Yu.isEmpty() && this.mutatedKeys.isEmpty() && !this.rc(this.query)) return this.primeraVez(e);
`,
  ],
];

/**
 * Lo que llega de la nube por miles (una computadora nueva, o meses de ventas que no se habían pedido) se guarda con
 * las menos vueltas al disco.
 */
export const AL_RECIBIR: Cambio[] = [
  // Lo que no estaba no hay que borrarlo antes.
  [
    'if (t.push(this.$s.removeEntry(e, i, _.readTime)), s.isValidDocument())',
    'if (_.size > 0 && t.push(this.$s.removeEntry(e, i, _.readTime)), s.isValidDocument())',
  ],
  // Si algo de lo que espera salir toca estos documentos se ve de una vez, y no preguntando por cada uno.
  [
    `getAllMutationBatchesAffectingDocumentKeys(e, t) {
        let n = new SortedSet(__PRIVATE_primitiveComparator);
        const r = [];`,
    `getAllMutationBatchesAffectingDocumentKeys(e, t) {
        let n = new SortedSet(__PRIVATE_primitiveComparator);
        if (t.size > 50) {
            const suyos = IDBKeyRange.bound([this.userId], [this.userId, []]);
            return __PRIVATE_wrapRequest(__PRIVATE_documentMutationsStore(e).store.getAllKeys(suyos)).next((pendientes) => {
                const rutas = new Set;
                if (pendientes.length > 0) t.forEach((clave) => rutas.add(__PRIVATE_encodeResourcePath(clave.path)));
                for (const [, ruta, lote] of pendientes) if (rutas.has(ruta)) n = n.add(lote);
                return this.jr(e, n);
            });
        }
        const r = [];`,
  ],
];
