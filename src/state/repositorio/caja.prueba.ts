import { disableNetwork, enableNetwork, type Firestore } from '@firebase/firestore';
import type { Firestore as Directo } from '@firebase/firestore/lite';
import { COLECCIONES_TIENDA } from '../../base/colecciones.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import type { Merma } from '../../base/tipos/existencias.ts';
import type { LineaVenta, Pago, Venta } from '../../base/tipos/ventas.ts';
import type { Oido } from '../oyente/oido.ts';
import { oirAqui } from '../oyente/oirAqui.prueba.ts';
import type { Diario } from './diario.ts';
import type { Foto } from './foto.ts';
import { crearRepositorio } from './nube.ts';
import { Salida } from './salida.ts';
import type { Conexion, EscrituraRechazada } from './tipos.ts';

/** La que abre `plataforma/nube`. */
interface Computadora {
  db: Firestore;
  directo: Directo;
  uid: string;
  apagar(): Promise<void>;
}

interface Opciones {
  /** Con él, lo que no alcanzó a salir sigue ahí al apagarla y abrirla otra vez. */
  diario?: Diario | undefined;
  enLinea?: boolean;
  yaSincronizo?: boolean;
  /** Las colecciones que ya tuvo completas, para abrir con las mismas la siguiente vez. */
  recibidas?: Set<string>;
  ventasPorRevisar?: readonly string[];
  foto?: Foto | undefined;
  oido?: Oido;
  ahora?(): number;
  config?: ConfigTienda;
}

/** Lo menos que trae un registro de la tienda. */
export const producto = (id: string, stock: number): Producto =>
  ({ id, nombre: id, stock, precio: 10 }) as Producto;
export const venta = (id: string, hora: Date, fiado = 0): Venta =>
  ({ id, hora, fiado, total: 10, lineas: [] as LineaVenta[], pagos: [] as Pago[] }) as Venta;
export const merma = (id: string): Merma => ({ id, hora: new Date() }) as Merma;

export type CajaDePrueba = Awaited<ReturnType<typeof abrirCajaDePrueba>>;

/** Una computadora de la tienda, sin pantalla: lo que recibe de la nube y lo que le escribe. */
export async function abrirCajaDePrueba(
  computadora: Computadora,
  tiendaId: string,
  {
    diario,
    enLinea = true,
    yaSincronizo = false,
    recibidas = new Set(yaSincronizo ? COLECCIONES_TIENDA : []),
    ventasPorRevisar = [],
    foto,
    oido = oirAqui(computadora.db),
    ahora = Date.now,
    config = { caja: { fondoBase: 0 } } as ConfigTienda,
  }: Opciones = {},
) {
  if (!enLinea) await disableNetwork(computadora.db);
  const avisos = new Set<() => void>();
  const conexion: Conexion = {
    enLinea: () => enLinea,
    alCambiar(escucha) {
      avisos.add(escucha);
      return () => void avisos.delete(escucha);
    },
  };
  let apagada = false;
  const negadas: string[] = [];
  const salida = new Salida({
    db: computadora.directo,
    tiendaId,
    conexion,
    ahora,
    alSaberLaHora() {},
    alNegar: ({ sellos }) => negadas.push(...sellos),
    diario: diario && {
      ...diario,
      // Apagada ya no escribe nada, aunque aquí sigan corriendo sus temporizadores.
      guardar: (...que) => (apagada ? new Promise(() => {}) : diario.guardar(...que)),
    },
  });
  const rechazadas: EscrituraRechazada[] = [];
  const apartados: string[] = [];
  let copia = 'la de siempre';
  const repo = crearRepositorio(tiendaId, config, oido, {
    conexion,
    salida,
    ahora,
    recibidas: {
      tiene: (campo) => recibidas.has(campo),
      anotar(campos) {
        for (const campo of campos) recibidas.add(campo);
      },
      copia: () => copia,
    },
    ventasPorRevisar,
    ...(foto && { foto }),
    guardarRechazadas: (nuevas) => void rechazadas.push(...nuevas),
    apartar: (campo, id, falta) => void apartados.push(`${campo}/${id}: ${falta}`),
  });
  return {
    computadora,
    repo,
    rechazadas,
    /** Los registros que no se pueden leer, y por qué. */
    apartados,
    /** Las ventas que la nube no aceptó. */
    negadas,
    enLinea: () => enLinea,
    /** El navegador encontró dañada la copia de la nube. Regresa lo que se va sabiendo de la que sigue. */
    tirarCopia: () => {
      copia = 'otra';
      recibidas = new Set();
      return recibidas;
    },
    async ponerEnLinea(hay: boolean): Promise<void> {
      enLinea = hay;
      await (hay ? enableNetwork : disableNetwork)(computadora.db);
      for (const avisar of avisos) avisar();
    },
    /** Como si se fuera la luz: lo que no estaba en el disco se pierde. */
    async apagar(): Promise<void> {
      apagada = true;
      repo.cerrar();
      await computadora.apagar();
    },
  };
}
