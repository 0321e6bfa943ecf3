import { type ReactNode, useCallback, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { agregarConTope } from '../../../reglas/productos/seleccion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { type Icono, IconPlus } from '../../componentes/iconos/iconos.ts';
import { MENSAJE_TECLADO_CAMBIADO } from '../../componentes/lector/lector.ts';
import { useLectorDeCodigos } from '../../componentes/lector/useLectorDeCodigos.ts';
import { ContextoHerramientas } from '../../componentes/ventanas/ContextoHerramientas.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { ElegirProducto } from './ElegirProducto.tsx';
import { type ConProducto, faltaEnLote, preguntaDeLote, resumenDeLote, type SinCambio } from './lote.ts';
import { type PreguntaAbierta, PreguntasDeLote } from './PreguntasDeLote.tsx';
import type { FilaDeLote } from './RenglonDeLote.tsx';
import { type ColumnaDeLote, type RenglonPorMostrar, TablaDeLote, type TotalDeLote } from './TablaDeLote.tsx';
import { useRechazarLectura } from './useRechazarLectura.ts';
import { avisoDeTope, type NoEnVarios } from './useSeleccion.ts';

/** De qué productos es, y cómo se cierra. */
export interface PropiedadesDeVarios {
  ids: readonly string[];
  setIds: (ids: readonly string[]) => void;
  onCerrar: () => void;
  /** Se quitó el último. */
  onVacia: () => void;
}

export interface PropiedadesDeListaDeVarios<F extends FilaDeLote> extends PropiedadesDeVarios {
  titulo: string;
  sub?: ReactNode;
  /** Lo que se decide para todos: la causa, el proveedor, el pago. */
  arriba?: ReactNode;
  abajo?: ReactNode;
  columnas: readonly ColumnaDeLote[];
  /** Se llama con cada producto en cada cambio: que no sea cara. */
  filaDe: (producto: Producto) => F;
  /** Una suma de todos, a la vista aunque se corra la lista. */
  total?: TotalDeLote;
  verbo?: string;
  Icono?: Icono;
  sinCambio?: SinCambio;
  guardarSinCambio?: string;
  /** Lo que va a pasar al guardar. */
  estado?: string | null;
  /** Impide guardar, estén como estén los renglones. */
  problemaGeneral?: string | null;
  noEnVarios?: NoEnVarios;
  sinBajas?: boolean;
  /** Abre en el renglón de ese producto, aunque arriba haya dónde escribir. */
  empiezaEn?: string | undefined;
  /** Ya se escribió algo: salir lo pregunta. */
  hayCaptura: boolean;
  /** Más que decir antes de guardar. */
  confirmar?: (hechas: readonly ConProducto<F>[]) => readonly string[] | null | undefined;
  /** Recibe solo los renglones listos. */
  onGuardar: (hechas: readonly ConProducto<F>[]) => void;
}

/** La fila que ya lo trae sigue siendo la misma: así no se vuelve a dibujar. */
const ponerProducto = <F extends FilaDeLote>(fila: F, p: Producto): ConProducto<F> =>
  'p' in fila ? (fila as ConProducto<F>) : { ...fila, p };

const SIN_CAMBIO: SinCambio = ['no le cambiaste nada', 'no les cambiaste nada'];

/** Una misma operación con muchos productos: un renglón para cada uno y se guardan los que estén listos. */
export function ListaDeVarios<F extends FilaDeLote>(propiedades: PropiedadesDeListaDeVarios<F>) {
  const { ids, setIds, filaDe, sinCambio = SIN_CAMBIO, noEnVarios, sinBajas, onGuardar } = propiedades;
  const { getProducto, productoConCodigo, toast } = useStore((t) => ({
    getProducto: t.getProducto,
    productoConCodigo: t.productoConCodigo,
    toast: t.toast,
  }));
  const rechazar = useRechazarLectura();
  const [agregando, setAgregando] = useState(false);
  const [pregunta, setPregunta] = useState<PreguntaAbierta<ConProducto<F>> | null>(null);
  const { empiezaEn } = propiedades;
  const [porMostrar, setPorMostrar] = useState<RenglonPorMostrar | null>(
    empiezaEn ? { id: empiezaEn } : null,
  );
  const mostrar = (id: string) => setPorMostrar({ id });
  const preguntarSiQuitar = useCallback(({ p }: { p: Producto }) => setPregunta({ de: 'quitar', p }), []);

  const enLista = useMemo(() => ids.flatMap((id) => getProducto(id) ?? []), [ids, getProducto]);
  const conProducto = (p: Producto) => ponerProducto(filaDe(p), p);

  // Al teclear, el renglón donde se escribe cambia al momento; los otros lo alcanzan sin detener la siguiente tecla.
  const sinPrisa = useDeferredValue(filaDe);
  const calculadas = useMemo(() => enLista.map((p) => ponerProducto(sinPrisa(p), p)), [enLista, sinPrisa]);
  /** Donde se escribe, al final; antes, los que se dejaron mientras los otros se atrasaban: ya dicen lo suyo. */
  const enfocados = useRef<string[]>([]);
  useEffect(() => {
    if (sinPrisa === filaDe) enfocados.current = enfocados.current.slice(-1);
  }, [sinPrisa, filaDe]);
  const filas =
    sinPrisa === filaDe
      ? calculadas
      : calculadas.map((f) => (enfocados.current.includes(f.p.id) ? conProducto(f.p) : f));
  const resumen = resumenDeLote(filas);

  const agregar = (nuevos: readonly string[]) => {
    const { ids: juntos, fuera } = agregarConTope(ids, nuevos);
    setIds(juntos);
    if (fuera > 0) toast(avisoDeTope(fuera), 'bad');
  };
  const quitar = (p: Producto) => {
    const quedan = ids.filter((id) => id !== p.id);
    setPregunta(null);
    setIds(quedan);
    if (!quedan.some(getProducto)) propiedades.onVacia();
  };
  const alLeer = (codigo: string) => {
    const producto = productoConCodigo(codigo);
    if (!producto) return rechazar(`Ese código no está dado de alta: ${codigo}`);
    if (!ids.includes(producto.id)) {
      const motivo = noEnVarios?.(producto);
      if (motivo) return rechazar(`${producto.nombre}: ${motivo.toLowerCase()}.`);
      agregar([producto.id]);
    }
    mostrar(producto.id);
  };

  const guardar = () => {
    // Lo de este momento: la pantalla puede ir una tecla atrás.
    const actual = resumenDeLote(enLista.map(conProducto));
    if (faltaEnLote(actual, propiedades.problemaGeneral)) return;
    const mas = propiedades.confirmar?.(actual.hechos) ?? [];
    if (actual.faltan.length === 0 && mas.length === 0) return onGuardar(actual.hechos);
    setPregunta({
      de: 'guardar',
      // Se guarda lo que se preguntó, aunque la tienda cambie mientras se contesta.
      hechas: actual.hechos,
      falta: actual.faltan[0]?.p.id ?? null,
      ...preguntaDeLote(actual, sinCambio, mas),
    });
  };

  return (
    <>
      <VentanaDeCaptura
        open={!agregando}
        onClose={propiedades.onCerrar}
        sePierde={propiedades.hayCaptura && 'Lo que escribiste en esta lista se pierde.'}
        amplio
        glass
        title={propiedades.titulo}
        sub={propiedades.sub}
        verbo={propiedades.verbo ?? 'Cambiar'}
        icono={propiedades.Icono}
        alGuardar={guardar}
        falta={faltaEnLote(resumen, propiedades.problemaGeneral)}
        efectos={propiedades.estado ? [propiedades.estado] : []}
        cuenta={{ hechos: resumen.hechos.length, total: resumen.total, de: 'productos' }}
        cancelar={null}
        otros={
          <Boton
            tipo="discreto"
            icono={IconPlus}
            onClick={() => {
              // Si se arrepiente, no regresa a escribir encima del último que escaneó.
              setPorMostrar(null);
              setAgregando(true);
            }}
          >
            Agregar productos
          </Boton>
        }
      >
        <OirCodigos alLeer={alLeer} alCambiarTeclado={() => rechazar(MENSAJE_TECLADO_CAMBIADO)} />
        {propiedades.arriba}
        <TablaDeLote
          columnas={propiedades.columnas}
          filas={filas}
          porMostrar={porMostrar}
          total={propiedades.total}
          alEnfocar={(id) => enfocados.current.push(id)}
          alQuitar={preguntarSiQuitar}
        />
        {propiedades.abajo}
        <PreguntasDeLote
          pregunta={pregunta}
          guardarSinCambio={propiedades.guardarSinCambio}
          alQuitar={quitar}
          alSeguir={() => setPregunta(null)}
          alGuardar={(hechas) => {
            setPregunta(null);
            onGuardar(hechas);
          }}
          alRevisar={(falta) => {
            setPregunta(null);
            if (falta) mostrar(falta);
          }}
        />
      </VentanaDeCaptura>
      <ContextoHerramientas value={null}>
        <ElegirProducto
          open={agregando}
          onClose={() => setAgregando(false)}
          title="Agregar productos"
          sub="Elige uno o varios para sumarlos a la lista."
          agregando
          textoVarios="Agregar"
          yaEnLista={ids}
          sinBajas={sinBajas}
          noEnVarios={noEnVarios}
          onVarios={(nuevos) => {
            setAgregando(false);
            agregar(nuevos);
            // Su renglón puede estar más abajo de lo que ya se dibujó.
            if (nuevos[0]) mostrar(nuevos[0]);
          }}
        />
      </ContextoHerramientas>
    </>
  );
}

interface PropiedadesDeOir {
  alLeer: (codigo: string) => void;
  alCambiarTeclado: () => void;
}

/** Adentro de la ventana: así lo que se escanea es suyo solo mientras esté hasta arriba. */
function OirCodigos({ alLeer, alCambiarTeclado }: PropiedadesDeOir) {
  useLectorDeCodigos(alLeer, { onLayout: alCambiarTeclado });
  return null;
}
