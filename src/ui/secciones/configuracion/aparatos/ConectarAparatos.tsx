/*
 * Gives one button that searches for the devices and then shows what came of it. The click runs
 * conectarMisAparatos, which reports its progress as text into `buscando`; its findings go up to
 * the parent through `alHallar` and the whole result goes to LoEncontrado. Before there is a
 * result, the devices already in use are listed instead, unless the manual settings are showing
 * them.
 */
import { useState } from 'react';
import type { HallazgoAparatos } from '../../../../base/tipos/aparatos.ts';
import {
  conectarMisAparatos,
  type ResultadoDeConectar,
  useAjustesAparatos,
} from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { AparatosConectados } from './AparatosConectados.tsx';
import { LoEncontrado } from './LoEncontrado.tsx';

const AYUDA = (
  <>
    <p>
      Conecta el cable de tu ticketera o de tu báscula, y enciéndelas. Al tocar el botón, Tarvi busca lo que
      tienes conectado: las impresoras de tickets instaladas en Windows, las que van por cable de red, las de
      Bluetooth, y las básculas con cable de datos. Prueba cada una y deja lista la que contesta.
    </p>
    <p>
      Si encuentra una ticketera USB que Windows todavía no tiene instalada, te ofrece instalarla con un
      toque.
    </p>
  </>
);

interface Propiedades {
  /**
   * Called after a search, and just when it brings findings, so the parent keeps what it had if
   * there are none.
   */
  alHallar: (hallados: HallazgoAparatos) => void;
  /** Los ajustes a mano ya enseñan lo que hay puesto. */
  aMano: boolean;
}

/** Un botón que busca la ticketera y la báscula, y las deja puestas. */
export function ConectarAparatos({ alHallar, aMano }: Propiedades) {
  const { ticketera, cajon, bascula } = useAjustesAparatos();
  // Three states in one value: null means no search is running, an empty string means it has
  // started without progress text yet, and other text is the current step. Hence the checks
  // against null; by truthiness, the first moments of a search would look idle.
  const [buscando, setBuscando] = useState<string | null>(null);
  const [resultado, setResultado] = useState<ResultadoDeConectar | null>(null);
  // Used for two things: to make the button less prominent once some device is on, and to decide
  // if there is anything to list before a search.
  const hayAlguno = ticketera.activa || cajon.activo || bascula.activa;

  const conectar = async () => {
    // Clearing the earlier result takes its list off the screen during the new search and returns
    // the button to its first label.
    setResultado(null);
    setBuscando('');
    const nuevo = await conectarMisAparatos(setBuscando);
    setBuscando(null);
    if (nuevo.hallados) alHallar(nuevo.hallados);
    setResultado(nuevo);
  };

  return (
    <GrupoDeAjustes titulo="Conectar tus aparatos" ayuda={AYUDA}>
      <FilaDeAjuste
        titulo="Conectar mis aparatos"
        sub={
          <span role="status">
            {buscando === null
              ? 'Conecta el cable, enciende el aparato y toca el botón: Tarvi hace lo demás'
              : buscando || 'Buscando…'}
          </span>
        }
      >
        <Boton
          tipo={hayAlguno ? 'sereno' : 'principal'}
          data-guia="apa-conectar"
          ocupado={buscando !== null}
          textoOcupado="Buscando…"
          onClick={conectar}
        >
          {resultado ? 'Buscar otra vez' : 'Conectar mis aparatos'}
        </Boton>
      </FilaDeAjuste>
      {resultado && <LoEncontrado resultado={resultado} />}
      {!resultado && buscando === null && !aMano && hayAlguno && <AparatosConectados />}
      <FilaDeAjuste
        titulo="Lector de código de barras"
        sub="Solo enchúfalo: escribe como un teclado. Si las cifras llegan cambiadas, el teclado de Windows está en otro idioma: deja apretada la tecla de Windows y toca la barra espaciadora hasta que diga «Español (México)». Si no sale ahí, agrégalo en la Configuración de Windows, en «Hora e idioma»."
      />
    </GrupoDeAjustes>
  );
}
