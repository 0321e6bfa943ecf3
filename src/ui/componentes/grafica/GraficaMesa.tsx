import type { EChartsType } from 'echarts/core';
import { type PointerEvent, useEffect, useRef, useState } from 'react';
import { cargarLibreriaGraficas } from './cargarLibreriaGraficas.ts';
import { encolarDibujo, esperarRespiro } from './colaDeDibujo.ts';
import type { OpcionGrafica } from './opcion.ts';
import './GraficaMesa.css';

interface PropiedadesDeGraficaMesa {
  opcion: OpcionGrafica;
  /** En pixeles; "100%" llena su recuadro. */
  alto?: number | '100%';
  /** Qué gráfica es, para quien no la ve. */
  etiqueta?: string;
  /** De qué periodo habla. Con otro, lo que estaba dibujado se tapa hasta que le toque. */
  sobre?: string;
}

/** Quien solo va pasando no espera a que se preparen. */
const AL_SENALAR_MS = 120;

/**
 * Toda gráfica se dibuja aquí. Una opción nueva se aplica solo si cambió su contenido, y las funciones no
 * cuentan: lo que una función lee tiene que ir también en los datos de la opción.
 */
export function GraficaMesa({ opcion, alto = 200, etiqueta, sobre }: PropiedadesDeGraficaMesa) {
  const recuadro = useRef<HTMLDivElement>(null);
  const grafica = useRef<EChartsType>(null);
  const [estado, setEstado] = useState<'espera' | 'lista' | 'fallo'>('espera');
  const texto = JSON.stringify(opcion);
  const [dibujado, setDibujado] = useState(sobre);
  const actual = useRef({ opcion, texto, sobre });
  actual.current = { opcion, texto, sobre };
  const aplicada = useRef<string>(null);
  const conPistas = useRef(false);

  const porSenalar = useRef<ReturnType<typeof setTimeout>>(undefined);
  const dejarDeSenalar = () => clearTimeout(porSenalar.current);
  const senalar = ({ clientX, clientY, buttons }: PointerEvent) => {
    if (conPistas.current) return;
    dejarDeSenalar();
    if (buttons > 0) return;
    porSenalar.current = setTimeout(() => {
      const { current: lista } = grafica;
      if (!lista || !recuadro.current) return;
      conPistas.current = true;
      lista.setOption({ tooltip: actual.current.opcion.tooltip });
      // El ratón ya está quieto: no va a avisarle otra vez dónde.
      const { left, top, width } = recuadro.current.getBoundingClientRect();
      const escala = lista.getWidth() / width;
      lista.dispatchAction({ type: 'showTip', x: (clientX - left) * escala, y: (clientY - top) * escala });
    }, AL_SENALAR_MS);
  };

  useEffect(() => {
    let viva = true;
    // Al empezar a vigilar también avisa, con la medida en que se acaba de dibujar.
    const tamano = new ResizeObserver(
      () =>
        void encolarDibujo(() => {
          const { current: lista } = grafica;
          const { clientWidth, clientHeight } = recuadro.current ?? {};
          if (lista && (lista.getWidth() !== clientWidth || lista.getHeight() !== clientHeight))
            lista.resize();
        }),
    );
    cargarLibreriaGraficas()
      .then((libreria) =>
        encolarDibujo(async () => {
          if (!viva || !recuadro.current) return;
          grafica.current = libreria.init(recuadro.current, null, { renderer: 'svg' });
          // Prepararla y dibujarla de una vez trabaría la página.
          await esperarRespiro();
          if (!viva) return;
          grafica.current.setOption(conOSinPistas(actual.current.opcion, conPistas.current), {
            notMerge: true,
          });
          aplicada.current = actual.current.texto;
          tamano.observe(recuadro.current);
          setDibujado(actual.current.sobre);
          setEstado('lista');
        }),
      )
      .catch((error) => {
        console.error('[mesa] no se pudo cargar la biblioteca de gráficas:', error);
        if (viva) setEstado('fallo');
      });
    return () => {
      viva = false;
      clearTimeout(porSenalar.current);
      tamano.disconnect();
      grafica.current?.dispose();
      grafica.current = null;
      aplicada.current = null;
    };
  }, []);

  useEffect(() => {
    if (estado !== 'lista') return;
    // Varias cambian juntas, con el periodo: también van de una en una.
    void encolarDibujo(() => {
      if (!grafica.current || actual.current.texto !== texto) return;
      if (aplicada.current !== texto) {
        aplicada.current = texto;
        grafica.current.setOption(conOSinPistas(actual.current.opcion, conPistas.current), {
          notMerge: true,
        });
      }
      setDibujado(sobre);
    });
  }, [estado, texto, sobre]);

  if (estado === 'fallo') return <p className="mesa-vacio">No pude dibujar esta gráfica en este equipo.</p>;
  return (
    <div
      ref={recuadro}
      className="mesa-grafica"
      role="img"
      aria-label={etiqueta}
      data-cargando={estado === 'espera' || dibujado !== sobre ? '' : undefined}
      style={{ height: alto }}
      onPointerMove={senalar}
      onPointerLeave={dejarDeSenalar}
      // Quien aprieta va a moverla o a elegirla, no a leerla.
      onPointerDown={dejarDeSenalar}
    />
  );
}

/** Preparar las pistas es casi la mitad del dibujo, y a muchas gráficas nadie las señala: llegan con el ratón. */
const conOSinPistas = (opcion: OpcionGrafica, conPistas: boolean): OpcionGrafica =>
  conPistas ? opcion : { ...opcion, tooltip: undefined };

/** El lugar de lo que todavía no llega. */
export const EsperaDeGrafica = ({ alto = 160 }: Pick<PropiedadesDeGraficaMesa, 'alto'>) => (
  <div className="mesa-grafica" data-cargando="" style={{ height: alto }} />
);
