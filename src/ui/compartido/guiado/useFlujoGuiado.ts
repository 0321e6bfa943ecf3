import { useEffect, useRef, useState } from 'react';
import { useTiendaAhora } from '../../../state/publicar/useStore.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { useCalculoDeTienda } from '../mesa/vistas/useCalculoDeTienda.ts';
import { type ContextoFlujo, contextoFlujo } from './contexto.ts';
import {
  type DatosDeFlujo,
  FALLO_AL_GUARDAR,
  type FlujoGuiado,
  pasosQueAplican,
  type RenglonResumen,
  type ResultadoFlujo,
} from './tipos.ts';

/** Cuánto se queda a la vista lo que ya se hizo. */
const HECHO_MS = 1500;

const YA_NO_ESTA = 'Lo que se iba a cambiar ya no está en la tienda.';

export interface PropiedadesDeFlujo {
  flujo: FlujoGuiado;
  previo?: DatosDeFlujo;
  /** Solo falta autorizarlo: abre en la revisión. */
  confirmar?: boolean;
  /** Por qué la tienda no se lo va a aceptar a esta persona; null si lo acepta. */
  impedimento?: (datos: DatosDeFlujo) => string | null;
  onTerminar: (resultado: ResultadoFlujo) => void;
}

export type EstadoDelFlujo = ReturnType<typeof useFlujoGuiado>;

/** Por dónde va una tarea guiada y lo que se lleva contestado. */
export function useFlujoGuiado({
  flujo,
  previo = {},
  confirmar = false,
  impedimento,
  onTerminar,
}: PropiedadesDeFlujo) {
  const storeActual = useTiendaAhora();
  const vigente = useCalculoDeTienda('contexto', contextoFlujo);
  /** Con lo que se autorizó: hacerlo cambia la tienda, y lo que se revisó tiene que seguir diciendo lo mismo. */
  const autorizado = useRef<ContextoFlujo>(null);
  const ctx = autorizado.current ?? vigente;

  const [datos, poner, { hayCaptura }] = useCaptura(true, () => flujo.inicial(previo, ctx));
  // Se deciden al abrir: contestar uno no quita ni pone los que siguen.
  const [pasos] = useState(() => pasosQueAplican(flujo, flujo.inicial(previo, ctx), ctx));
  const [indice, setIndice] = useState(confirmar ? pasos.length : 0);
  const [vista, setVista] = useState<'pasos' | 'menu' | 'listo'>('pasos');
  /** Se llegó al paso desde la revisión: al terminar se vuelve a ella. */
  const [editando, setEditando] = useState(false);
  const [ocupado, setOcupado] = useState(false);
  const [etapa, setEtapa] = useState('');
  const despedida = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(despedida.current), []);

  const d = flujo.derivar(datos, ctx);
  const paso = pasos[indice] ?? null;

  const set = (clave: string | DatosDeFlujo, valor?: unknown) => {
    const cambios = typeof clave === 'string' ? { [clave]: valor } : clave;
    if (cambios && typeof cambios === 'object') poner(cambios);
  };

  const terminar = (resultado: ResultadoFlujo | undefined) => {
    if (!resultado?.ok) {
      onTerminar(resultado ?? FALLO_AL_GUARDAR);
      return;
    }
    setVista('listo');
    despedida.current = setTimeout(() => onTerminar(resultado), HECHO_MS);
  };

  /** Nunca se anota lo contestado: puede llevar una contraseña. */
  const fallar = (error: unknown) => {
    console.error('[guiado] falló al guardar', error instanceof Error ? error.message : '');
    terminar(FALLO_AL_GUARDAR);
  };

  /** La primera respuesta que dejó de valer: por algo que se corrigió, o porque otra caja movió eso mientras tanto. */
  const sinValer = () => pasos.findIndex((otro) => !otro.completo(datos, d, ctx));
  const preguntarOtraVez = (cual: number) => {
    setIndice(cual);
    setEditando(true);
  };

  const resumen = (flujo.resumen(datos, d, ctx) ?? []).filter(seVe);
  /**
   * Ya en la revisión, lo que se iba a cambiar se borró en otra parte. Una propuesta se abre cuando no le falta nada; una
   * respuesta que se puede dar otra vez se vuelve a preguntar.
   */
  const yaNoEsta = () =>
    confirmar
      ? resumen.length === 0 ||
        flujo.pasos.some((otro) => otro.aplica(datos, d, ctx) && !otro.completo(datos, d, ctx))
      : resumen.length === 0 && sinValer() < 0;
  const alRevisar = () => impedimento?.(datos) ?? (yaNoEsta() ? YA_NO_ESTA : null);
  const objecion = flujo.objecion?.(datos, d, ctx) ?? (paso ? null : alRevisar());
  const ejecutar = () => {
    if (autorizado.current || objecion) return;
    // La tienda la rechazaría, y habría que contestar todo de nuevo.
    const pendiente = confirmar ? -1 : sinValer();
    if (pendiente >= 0) {
      preguntarOtraVez(pendiente);
      return;
    }
    autorizado.current = ctx;
    const extra = { ...ctx, avisar: setEtapa, storeActual };
    try {
      const resultado = flujo.ejecutar(storeActual(), datos, d, extra);
      if (!(resultado instanceof Promise)) {
        terminar(resultado);
        return;
      }
      setOcupado(true);
      const alAcabar = () => {
        setOcupado(false);
        setEtapa('');
      };
      resultado.then(
        (final) => {
          alAcabar();
          // Cerró la ventana de guardar: no pasó nada y puede volver a intentarlo.
          if (final?.codigo === 'Cancelado') autorizado.current = null;
          else terminar(final);
        },
        (error) => {
          alAcabar();
          fallar(error);
        },
      );
    } catch (error) {
      fallar(error);
    }
  };

  const seguir = () => {
    const pendiente = editando ? sinValer() : -1;
    if (pendiente >= 0) {
      preguntarOtraVez(pendiente);
      return;
    }
    setIndice(editando ? pasos.length : Math.min(indice + 1, pasos.length));
    setEditando(false);
  };

  return {
    datos,
    set,
    d,
    ctx,
    pasos,
    indice,
    paso,
    vista,
    /** Ya hay algo contestado que se perdería. */
    hayCaptura,
    editando,
    ocupado,
    etapa,
    objecion,
    completo: paso ? paso.completo(datos, d, ctx) : true,
    resumen,
    exito: flujo.otroExito?.(d) ?? flujo.exito,
    hecho: vista === 'listo' ? (flujo.hecho?.(datos, d, ctx) ?? '') : '',
    seguir,
    abrirMenu: () => setVista('menu'),
    volver: () => setVista('pasos'),
    editar: (id: string) => {
      preguntarOtraVez(pasos.findIndex((uno) => uno.id === id));
      setVista('pasos');
    },
    ejecutar,
  };
}

const seVe = ({ clave, valor }: RenglonResumen): boolean =>
  Boolean(clave) && (typeof valor === 'number' ? Number.isFinite(valor) : Boolean(valor?.trim()));
