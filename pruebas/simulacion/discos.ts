/** Los discos que ya no tienen lugar: nada de lo que se les escriba queda. */
const llenos = new Set<string>();

export const llenarDisco = (nombre: string): void => void llenos.add(nombre);
export const hacerLugar = (nombre: string): void => void llenos.delete(nombre);

/** La de `fake-indexeddb`, por dentro. */
interface Transaccion extends IDBTransaction {
  _requests: unknown[];
  _state: string;
  _start(): void;
  _abort(error: string): void;
}

// El navegador acepta lo que se le pide y, al terminar, dice que no cupo.
const { prototype } = IDBTransaction as unknown as { prototype: Transaccion };
const { _start: seguir } = prototype;
prototype._start = function (this: Transaccion) {
  const termina = this._requests.length === 0 && this._state !== 'finished' && this.mode === 'readwrite';
  if (termina && [...llenos].some((nombre) => this.db.name.includes(nombre)))
    this._abort('QuotaExceededError');
  else seguir.call(this);
};
