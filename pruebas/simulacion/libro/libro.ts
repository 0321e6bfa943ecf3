import { COLECCIONES_LISTA } from '../../../src/base/colecciones.ts';
import { aCentavos } from '../../../src/base/dinero.ts';
import type { CifrasTurno, Corte } from '../../../src/base/tipos/caja.ts';
import type { Pesos } from '../../../src/base/tipos/comunes.ts';
import type { ColeccionLista, DatosTienda } from '../../../src/base/tipos/tienda.ts';
import { Apunte } from './apunte.ts';
import { type Cuentas, cambioDe, cuentasDe, descuadres, sumar } from './cuentas.ts';
import { loQueDejanLosConteos, loQueHay } from './estante.ts';
import { cajonDe, cifrasAMano, cifrasGuardadas, gananciaCobrada, turnoDe } from './turno.ts';

/** Una computadora, vista desde el libro. */
export interface Autor {
  nombre: string;
  leer(): DatosTienda;
  ahora(): Date;
  /** Lo que selló desde la última vez que se le preguntó. */
  sellos(): string[];
}

interface Cajon {
  desde: number | null;
  fondo: Pesos;
}

/** Lo que la pantalla dice que llegó después de un corte. */
type Tardia = Record<'total' | 'efectivo', Pesos>;

/**
 * Las cuentas de la tienda llevadas a mano, con lo que cada quien hizo y sin preguntarle nada al programa. No usa
 * `src/reglas`: una suma mal hecha allá tiene que dar distinto aquí.
 */
export class Libro {
  private apuntes: readonly Apunte[] = [];
  private readonly anulados = new Set<string>();
  /** Cuántos apuntes había la última vez que todas se juntaron. */
  private sabidos = 0;

  /** Alguien hace algo: lo que la tienda cambió tiene que ser justo lo que apuntó. */
  async apuntar(autor: Autor, hacer: (apunte: Apunte) => void): Promise<Apunte> {
    let enMedio = autor.leer();
    // Lo que la tienda deje para enseguida corre después de esto.
    queueMicrotask(() => {
      enMedio = autor.leer();
    });
    const apunte = this.comparar(autor, autor.leer(), hacer);
    await null;
    if (apunte.sigue) this.comparar(autor, enMedio, apunte.sigue);
    return apunte;
  }

  private comparar(autor: Autor, antes: DatosTienda, hacer: (apunte: Apunte) => void): Apunte {
    const apunte = new Apunte({
      quien: autor.nombre,
      turno: turnoDe(antes),
      hora: autor.ahora().getTime(),
      sabidos: this.sabidos,
    });
    hacer(apunte);
    const despues = autor.leer();
    const malas = [
      ...descuadres(new Map([...apunte.cuentas, ...apunte.porLoPronto]), cambioDe(antes, despues)),
      ...ponerIds(apunte, antes, despues),
    ];
    if (malas.length > 0) throw new Error(`La tienda cambió otra cosa:\n${malas.join('\n')}`);
    apunte.sellos = autor.sellos();
    apunte.rastro = registroNuevo(antes, despues);
    this.apuntes = [...this.apuntes, apunte];
    return apunte;
  }

  /** Un corte cuenta todo lo que de ese turno le había llegado a quien lo hace. */
  async cortar(autor: Autor, cerrar: () => Corte | null): Promise<void> {
    const cifras = this.cifras(autor.leer());
    await this.apuntar(autor, (apunte) => {
      const corte = cerrar();
      if (!corte) return;
      const malas = revisarCorte(corte, cifras);
      if (malas.length > 0) throw new Error(malas.join('\n'));
      apunte.corte = { id: corte.id, cifras };
      apunte.suma(`conteos de ${corte.id}`, 1);
    });
  }

  /**
   * Otra computadora ya lo había hecho: de lo de esta no queda nada, salvo lo que contó en el cajón. Con el disco lleno
   * no recuerda que ya se lo dijeron.
   */
  anular(quien: string, sello: string): void {
    const perdido = this.apuntes.findLast((a) => a.quien === quien && a.sellos.includes(sello));
    const [yaSeSabia, cual] = [this.anulados, `${quien}: ${sello}`];
    if (!perdido && yaSeSabia.has(cual)) return;
    yaSeSabia.add(cual);
    if (!perdido) throw new Error(`${quien} perdió ${sello}, que no había hecho`);
    const queda = new Apunte(perdido);
    // Lo que se contó después ya traía lo que no quedó.
    for (const { conteos } of this.apuntes.slice(this.apuntes.indexOf(perdido)))
      for (const hoja of conteos) if (perdido.cuentas.has(`movido de ${hoja.productoId}`)) hoja.dudoso = true;
    if (perdido.corte) queda.suma(`conteos de ${perdido.corte.id}`, 1);
    this.apuntes = this.apuntes.map((a) => (a === perdido ? queda : a));
  }

  /**
   * Se le fue la luz a alguien que hizo varias cosas seguidas: cada una quedó entera o no quedó, y ninguna sin las de
   * antes. Regresa cuántas se perdieron.
   */
  trasElApagon(quien: string, copia: readonly Apunte[], datos: DatosTienda): number {
    const hechas = this.desde(copia, quien).filter((a) => a.cuentas.size > 0);
    const quedo = ({ rastro }: Apunte) => {
      const [coleccion, id] = rastro?.split('/') ?? [];
      return (datos[coleccion as ColeccionLista] as readonly { id: string }[]).some((r) => r.id === id);
    };
    const perdidas = new Set(hechas.filter((a) => !quedo(a)));
    if (hechas.slice(-perdidas.size).some((a) => perdidas.size > 0 && !perdidas.has(a)))
      throw new Error('Quedó algo que se hizo después de lo que se perdió.');
    this.apuntes = this.apuntes.filter((a) => !perdidas.has(a));
    return perdidas.size;
  }

  copia(): readonly Apunte[] {
    return this.apuntes;
  }

  /** Lo que alguien ha hecho desde entonces. */
  desde(copia: readonly Apunte[], quien: string | null): readonly Apunte[] {
    return this.apuntes.slice(copia.length).filter((a) => a.quien === quien);
  }

  /** Se restauró una copia: queda lo que había en ella, y lo que otros le hicieron después a lo que sigue ahí. */
  volverA(copia: readonly Apunte[], despues: readonly Apunte[], { productos }: DatosTienda): void {
    const siguen = new Set(productos.map((p) => `movido de ${p.id}`));
    for (const apunte of despues) {
      for (const cuenta of apunte.cuentas.keys())
        if (cuenta.startsWith('movido de ') && !siguen.has(cuenta)) apunte.cuentas.delete(cuenta);
      // En el estante de la copia había otra cosa.
      for (const hoja of apunte.conteos) hoja.dudoso = true;
    }
    this.apuntes = [...copia, ...despues];
    this.sabidos = copia.length;
  }

  /** Con todo entregado y recibido, la tienda dice lo mismo que el libro. */
  revisar(datos: DatosTienda): string[] {
    const { cuentas: debe, dudosas } = loQueDejanLosConteos(this.apuntes);
    for (const apunte of this.apuntes)
      for (const [cuenta, cuanto] of apunte.cuentas) sumar(debe, cuenta, cuanto);
    const dice = cuentasDe(datos);
    for (const cuenta of dudosas) debe.set(cuenta, dice.get(cuenta) ?? 0);
    return [
      ...descuadres(debe, dice),
      ...this.revisarGanancias(datos),
      ...revisarFiados(datos),
      ...this.revisarCortes(datos.cortes),
      ...this.revisarSellos(),
    ];
  }

  /** Lo que de verdad hay de un producto. */
  enElEstante = (productoId: string): number => loQueHay(this.apuntes, productoId) / 1000;

  /** Todas las cajas ven lo mismo. */
  todasSaben(): void {
    this.sabidos = this.apuntes.length;
  }

  /** Lo que la pantalla dice del turno abierto. */
  revisarCajon(datos: DatosTienda, resumen: CifrasTurno): string[] {
    return descuadres(this.cifras(datos), cifrasGuardadas(resumen)).map((mala) => `cajón abierto: ${mala}`);
  }

  /** Lo que de cada turno se supo cuando ya tenía su corte. */
  revisarTardias(datos: DatosTienda, tardia: (corte: Corte) => Tardia | null): string[] {
    return datos.cortes.flatMap((corte) => {
      const ahora = this.cifras(datos, { desde: corte.desde?.getTime() ?? null, fondo: corte.fondo });
      const contadas = cifrasGuardadas(corte);
      const mas = (cifra: string) => (ahora.get(cifra) ?? 0) - (contadas.get(cifra) ?? 0);
      const debe = {
        total: mas('vendido') + mas('abonos') + mas('entradas') - mas('salidas'),
        efectivo: mas('esperado'),
      };
      const dice = tardia(corte) ?? { total: 0, efectivo: 0 };
      return descuadres(
        new Map(Object.entries(debe)),
        new Map(Object.entries(dice).map(([cual, monto]) => [cual, aCentavos(monto)])),
      ).map((mala) => `llegó después del corte ${corte.id}: ${mala}`);
    });
  }

  private cifras(
    visto: DatosTienda,
    { desde, fondo }: Cajon = { desde: turnoDe(visto), fondo: visto.caja.fondo },
  ): Cuentas {
    const suyos = this.apuntes.filter((a) => desde !== null && cajonDe(a, visto) === desde);
    return cifrasAMano(suyos, aCentavos(fondo), visto);
  }

  private revisarCortes(guardados: readonly Corte[]): string[] {
    const hechos = new Map(this.apuntes.flatMap(({ corte }) => (corte ? [[corte.id, corte.cifras]] : [])));
    const ids = new Set(guardados.map((c) => c.id));
    return [
      ...[...hechos.keys()].filter((id) => !ids.has(id)).map((id) => `falta el corte ${id}`),
      ...guardados.flatMap((corte) => {
        const cifras = hechos.get(corte.id);
        return cifras ? revisarCorte(corte, cifras) : [`nadie hizo el corte ${corte.id}`];
      }),
    ];
  }

  /** Lo que pasa una sola vez, alguien lo hizo y nadie más. */
  private revisarSellos(): string[] {
    const puestos = this.apuntes.flatMap((a) => a.sellos);
    return puestos
      .filter((sello, i) => puestos.indexOf(sello) !== i)
      .map((sello) => `se hizo dos veces: ${sello}`);
  }

  /** La ganancia que ya entró, venta por venta y día por día. */
  private revisarGanancias({ ventas, resumenes }: DatosTienda): string[] {
    const guardadas = new Map(ventas.map((v) => [v.id, v]));
    const malas: string[] = [];
    const deCadaDia: Cuentas = new Map();
    for (const apunte of this.apuntes) {
      for (const hoja of apunte.ventas) {
        const venta = guardadas.get(hoja.id);
        if (!venta) {
          malas.push(`falta la venta ${hoja.id}`);
          continue;
        }
        const cobradaC = gananciaCobrada(hoja, venta);
        sumar(deCadaDia, `${hoja.dia}: ganancia cobrada`, cobradaC);
        malas.push(
          ...descuadres(
            new Map([[`ganancia cobrada de ${hoja.id}`, cobradaC]]),
            new Map([[`ganancia cobrada de ${hoja.id}`, aCentavos(venta.gananciaRealizada)]]),
          ),
        );
      }
      for (const { dia, pagaC, costoC } of apunte.devoluciones)
        sumar(deCadaDia, `${dia}: ganancia cobrada`, pagaC - costoC);
    }
    const lleva = Object.entries(resumenes).map(
      ([dia, r]) => [`${dia}: ganancia cobrada`, aCentavos(r.gananciaCobrada)] as const,
    );
    return [...malas, ...descuadres(deCadaDia, new Map(lleva))];
  }
}

const revisarCorte = (corte: Corte, cifras: Cuentas): string[] => {
  const debe = new Map(cifras).set('diferencia', aCentavos(corte.contado) - (cifras.get('esperado') ?? 0));
  const dice = cifrasGuardadas(corte).set('diferencia', aCentavos(corte.diferencia));
  // Al corregir el conteo no cambia lo que se llevaron.
  if (corte.conteos.every(({ motivo }) => motivo === 'Conteo al cerrar')) {
    debe.set('contado', aCentavos(corte.queda) + aCentavos(corte.retirado));
    dice.set('contado', aCentavos(corte.contado));
  }
  return descuadres(debe, dice).map((mala) => `corte ${corte.id}: ${mala}`);
};

/** Lo que se debe de cada ticket suma lo que debe el cliente. Quien pagó de más en dos cajas no debe ninguno. */
function revisarFiados({ clientes, ventas }: DatosTienda): string[] {
  const deSusTickets: Cuentas = new Map();
  for (const v of ventas) {
    const debeC = aCentavos(v.total) - aCentavos(v.cobrado) - aCentavos(v.perdonado);
    if (v.clienteId) sumar(deSusTickets, `tickets que debe ${v.clienteId}`, debeC);
  }
  const deuda = clientes.map((c) => [`tickets que debe ${c.id}`, Math.max(0, aCentavos(c.deuda))] as const);
  return descuadres(new Map(deuda), deSusTickets);
}

/** Lo nuevo va al frente de su lista. */
function registroNuevo(antes: DatosTienda, despues: DatosTienda): string | null {
  for (const coleccion of COLECCIONES_LISTA) {
    const [primero] = despues[coleccion];
    const habia = antes[coleccion] as readonly { id: string }[];
    if (primero && despues[coleccion] !== habia && !habia.some(({ id }) => id === primero.id))
      return `${coleccion}/${primero.id}`;
  }
  return null;
}

/** Cada movimiento del cajón que se apuntó con el registro que dejó en la tienda. */
function ponerIds({ cajon }: Apunte, antes: DatosTienda, despues: DatosTienda): string[] {
  const previos = new Set(antes.movsCaja);
  const nuevos = despues.movsCaja.filter((m) => !previos.has(m));
  for (const movimiento of cajon) {
    const i = nuevos.findIndex(
      (m) =>
        m.tipo === movimiento.tipo &&
        aCentavos(m.monto) === movimiento.montoC &&
        aCentavos(m.externo) === movimiento.externoC,
    );
    movimiento.id = i < 0 ? '' : (nuevos.splice(i, 1)[0]?.id ?? '');
  }
  return cajon.some((m) => !m.id) ? ['un movimiento del cajón no es el que se hizo'] : [];
}
