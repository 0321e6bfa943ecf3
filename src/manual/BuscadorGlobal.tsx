import {
  type KeyboardEvent,
  useCallback,
  useDeferredValue,
  useEffect,
  useId,
  useMemo,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { mostrarCombo } from '../reglas/configuracion/atajos.ts';
import type { Seccion } from '../reglas/configuracion/secciones.ts';
import { useAtajo } from '../state/atajos/atajosDePanel.ts';
import { useNavegacionPendiente } from '../state/navegacion/navegacion.ts';
import { useStore } from '../state/publicar/useStore.tsx';
import { Tecla } from '../ui/componentes/controles/Boton.tsx';
import { IconLupa } from '../ui/componentes/iconos/iconos.ts';
import { buscarEntradas } from './busqueda/buscarEntradas.ts';
import { idDeOpcion, ListaDeResultados } from './busqueda/ListaDeResultados.tsx';
import type { EntradaDeBusqueda } from './busqueda/tipos.ts';
import { useEnElManual } from './busqueda/useEnElManual.ts';
import { useIndice } from './busqueda/useIndice.ts';
import { guiarHacia } from './guia/guiarHacia.ts';
import './busqueda/Buscador.css';

/** Los puntos de una palabra entera del título. */
const COMO_SE_LLAMA = 12;

/** El buscador de la barra de título: se escribe lo que se busca y el guía lleva hasta ahí. */
export function BuscadorGlobal({ actual, modulos }: { actual: string; modulos: readonly Seccion[] }) {
  const { atajos, cobroEnCurso, toast } = useStore((t) => ({
    atajos: t.config.atajos,
    cobroEnCurso: t.cobroEnCurso,
    toast: t.toast,
  }));
  const buscador = useRef<HTMLLabelElement>(null);
  const campo = useRef<HTMLInputElement>(null);
  const lista = useId();
  const [texto, setTexto] = useState('');
  const [abierto, setAbierto] = useState(false);
  const [elegido, setElegido] = useState(0);
  /** Se apretó Enter cuando lo escrito todavía no se encontraba. */
  const [porIr, setPorIr] = useState(false);
  // La letra se ve en el acto; la lista y lo que encuentra, en cuanto haya lugar.
  const aLaVista = useDeferredValue(abierto) && abierto;
  const buscado = useDeferredValue(texto);
  const { indice, faltan } = useIndice(abierto, modulos);
  const hallados = useMemo(
    () => (aLaVista ? buscarEntradas(indice, buscado) : []),
    [aLaVista, indice, buscado],
  );
  const nadaSeLlamaAsi = aLaVista && !faltan && hallados.length === 0 && buscado.trim() !== '';
  const enElManual = useEnElManual(buscado, nadaSeLlamaAsi);
  const resultados = nadaSeLlamaAsi ? enElManual : hallados;
  const tecla = mostrarCombo(atajos.buscar);

  useAtajo('buscar', () => campo.current?.select());

  const escribir = (nuevo: string) => {
    setTexto(nuevo);
    setElegido(0);
    setPorIr(false);
    setAbierto(true);
  };
  const dejar = useCallback(() => {
    setAbierto(false);
    setPorIr(false);
  }, []);
  const cerrar = useCallback(() => {
    setTexto('');
    setElegido(0);
    dejar();
    campo.current?.blur();
  }, [dejar]);

  // Una tecla llevó a otra parte: la lista taparía lo que se pidió, y el cursor escribiría aquí.
  const pedida = useNavegacionPendiente()?.nonce;
  useEffect(() => {
    if (pedida) cerrar();
  }, [pedida, cerrar]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: las que llevan a una sección no dejan nada pedido
  useEffect(cerrar, [actual, cerrar]);

  const ir = useCallback(
    async (entrada: EntradaDeBusqueda) => {
      cerrar();
      // Esta computadora ya no es de la tienda: no hay a dónde ir.
      if (document.querySelector('.cc-velo')) return;
      if (cobroEnCurso && entrada.modulo !== actual) {
        toast('Termina el cobro que tienes abierto antes de cambiar de módulo.', 'bad');
        return;
      }
      const nombres = new Map<string, string>(modulos.map(({ id, nombre }) => [id, nombre]));
      const llegada = await guiarHacia(entrada, { actual, nombres, origen: buscador.current });
      if (llegada && 'falta' in llegada) toast(llegada.falta, 'nota');
    },
    [actual, modulos, cobroEnCurso, toast, cerrar],
  );

  /** Una tecla va con lo que está escrito, aunque sus resultados todavía no se vean. */
  const alDia = () => (aLaVista && buscado === texto ? resultados : buscarEntradas(indice, texto));

  const irAlElegido = () => {
    const resultado = alDia()[elegido];
    // A medio llegar, "coca" todavía se parece a otra cosa: se va solo a lo que se llama así, o a lo que ya se escogió.
    const seSabe = !faltan || !texto.trim() || elegido > 0 || (resultado?.puntos ?? 0) >= COMO_SE_LLAMA;
    if (resultado && seSabe) void ir(resultado.entrada);
    else setPorIr(faltan);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: se vuelve a intentar cuando llega algo más
  useEffect(() => {
    if (porIr) irAlElegido();
  }, [porIr, indice]);

  const alTeclear = (evento: KeyboardEvent) => {
    const hacer = {
      ArrowDown: () => setElegido(Math.min(elegido + 1, Math.max(0, alDia().length - 1))),
      ArrowUp: () => setElegido(Math.max(elegido - 1, 0)),
      Enter: irAlElegido,
      Escape: () => (texto ? escribir('') : cerrar()),
    }[evento.key];
    if (!hacer || evento.nativeEvent.isComposing) return;
    evento.preventDefault();
    // Abajo, Enter cobra y Escape cierra lo que haya.
    evento.stopPropagation();
    hacer();
  };

  return (
    <label className="bg-caja" data-guia="buscador" ref={buscador}>
      <IconLupa size={19} />
      <input
        ref={campo}
        className="bg-input"
        type="text"
        role="combobox"
        aria-label="Buscar en todo el sistema"
        aria-expanded={aLaVista}
        aria-controls={aLaVista ? lista : undefined}
        aria-activedescendant={resultados.length > 0 ? idDeOpcion(lista, elegido) : undefined}
        aria-autocomplete="list"
        placeholder="Buscar en Tarvi: una acción, una sección, un producto…"
        spellCheck={false}
        autoComplete="off"
        value={texto}
        onChange={({ target }) => escribir(target.value)}
        onFocus={() => setAbierto(true)}
        onBlur={dejar}
        onKeyDown={alTeclear}
      />
      {!abierto && tecla && <Tecla>{tecla}</Tecla>}
      {aLaVista &&
        createPortal(
          <ListaDeResultados
            id={lista}
            texto={buscado}
            resultados={resultados}
            buscando={faltan}
            elegido={elegido}
            alSenalar={setElegido}
            alElegir={ir}
            atajos={atajos}
          />,
          document.body,
        )}
    </label>
  );
}
