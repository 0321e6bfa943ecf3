/*
 * Offers simulated devices through the same factory interface as real serial ports, next to the
 * real ones if there are any. Opening a port compares its settings with those the device
 * understands; if they differ, bytes are scrambled in both directions instead of raising an error.
 * Ports made by one factory share a set of paths in use, so a path can be open only once at a
 * time.
 */
import { EventEmitter } from 'node:events';
import type {
  FabricaDePuertos,
  FormaSerie,
  InfoPuerto,
  OpcionesDePuerto,
  PuertoSerie,
} from '../aparatos-nucleo/index.ts';
import type { AparatoSimulado, Emitir } from './aparato.ts';

type AlTerminar = (error?: Error | null) => void;

/** Un puerto de Windows tarda en soltarse; quien no espera, lo encuentra ocupado. */
const CIERRE_MS = 10;

/**
 * Only what the device declares is compared. One that asks for 9600, 7 bits and even parity does
 * not match a port opened at 9600, 8 and none; one without settings matches everything.
 */
const coincide = ({ ajuste = {} }: AparatoSimulado, forma: FormaSerie) =>
  Object.entries(ajuste).every(
    ([parte, valor]) => valor === undefined || forma[parte as keyof FormaSerie] === valor,
  );

/** Con otra velocidad o paridad solo llega ruido, siempre el mismo y sin una sola letra. */
const revolver = (bytes: Uint8Array): Uint8Array =>
  bytes.map((byte, i) => 0x80 | ((byte * 37 + i * 11) & 0x7f));

class PuertoSimulado extends EventEmitter implements PuertoSerie {
  isOpen = false;
  readonly #aparato: AparatoSimulado;
  readonly #opciones: OpcionesDePuerto;
  readonly #enUso: Set<string>;
  #soltar: (() => void) | undefined;
  #seEntienden = true;

  constructor(aparato: AparatoSimulado, opciones: OpcionesDePuerto, enUso: Set<string>) {
    super();
    this.#aparato = aparato;
    this.#opciones = opciones;
    this.#enUso = enUso;
  }

  /**
   * An arrow field, so the device can keep it and call it later with the right this. Whatever is
   * emitted while the port is closed is dropped.
   */
  #emitir: Emitir = (bytes) => {
    if (this.isOpen) this.emit('data', Buffer.from(this.#seEntienden ? bytes : revolver(bytes)));
  };

  open(listo: AlTerminar): void {
    const { path, baudRate: baudios, dataBits: bitsDatos, parity: paridad } = this.#opciones;
    if (this.#enUso.has(path)) {
      listo(new Error(`Opening ${path}: Access denied`));
      return;
    }
    this.#enUso.add(path);
    this.isOpen = true;
    const forma = { baudios, bitsDatos, paridad };
    // Order matters from here on. A device may talk inside conectar itself, so isOpen and the
    // match must already be set, and alAbrir goes first because a recorded device chooses its
    // steps by these settings.
    this.#seEntienden = coincide(this.#aparato, forma);
    this.#aparato.alAbrir?.(forma);
    this.#soltar = this.#aparato.conectar?.(this.#emitir);
    listo();
  }

  write(bytes: Uint8Array, listo: AlTerminar): void {
    if (!this.isOpen) {
      listo(new Error('Port is not open'));
      return;
    }
    // The write is confirmed before the device hears it, so a reply, which may come within this
    // same call, never gets ahead of the confirmation.
    listo();
    this.#aparato.recibir(this.#seEntienden ? bytes : revolver(bytes), this.#emitir);
  }

  drain(listo: AlTerminar): void {
    listo();
  }

  close(listo: AlTerminar): void {
    // The device is released at once, but the path stays taken until the wait ends; opening it
    // sooner gives "Access denied".
    this.#soltar?.();
    this.isOpen = false;
    setTimeout(() => {
      this.#enUso.delete(this.#opciones.path);
      listo();
      this.emit('close');
    }, CIERRE_MS);
  }
}

/** Los puertos COM de verdad, si los hay, y además los de unos aparatos simulados. */
export function serieSimulada(
  aparatos: Readonly<Record<string, AparatoSimulado>>,
  real?: FabricaDePuertos | null,
  extra: Readonly<Record<string, Partial<InfoPuerto>>> = {},
): FabricaDePuertos {
  const simulados = Object.keys(aparatos);
  const enUso = new Set<string>();
  return {
    simulados,
    async listar() {
      // A real listing that fails does not hide the simulated ports.
      const reales = (await real?.listar().catch(() => [])) ?? [];
      return [
        ...reales,
        ...simulados.map((path) => ({
          path,
          friendlyName: `Aparato simulado (${path})`,
          simulado: true as const,
          ...extra[path],
        })),
      ];
    },
    async crear(opciones) {
      const aparato = aparatos[opciones.path];
      // A simulated path wins over a real port of the same name.
      if (aparato) return new PuertoSimulado(aparato, opciones, enUso);
      if (real) return real.crear(opciones);
      throw new Error(`Opening ${opciones.path}: File not found`);
    },
  };
}
