import { type MouseEvent, type ReactNode, useRef, useState } from 'react';
import type { ResultadoAparato } from '../../../../base/tipos/aparatos.ts';
import { mensajeDeAparato } from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';

interface PropiedadesDeFilaDePrueba {
  titulo: string;
  sub: string;
  boton: string;
  /** Lo que dice el botón mientras trabaja. */
  haciendo: string;
  ocupado: boolean;
  /** El aparato se está usando para otra cosa: el botón pide esperar. */
  espera?: boolean;
  /** Por qué todavía no se puede; toma el lugar de `sub`. */
  falta: string | null;
  alTocar: () => void;
  /** Cómo salió, debajo. */
  children?: ReactNode;
}

export function FilaDePrueba({
  titulo,
  sub,
  boton,
  haciendo,
  ocupado,
  espera = false,
  falta,
  alTocar,
  children,
}: PropiedadesDeFilaDePrueba) {
  const suBoton = useRef<HTMLButtonElement>(null);
  // Al contestar, la pregunta se va: sin esto el teclado empezaría otra vez desde arriba de la página.
  const conservarFoco = ({ target }: MouseEvent) =>
    (target as Element).closest('button') && suBoton.current?.focus({ preventScroll: true });

  return (
    <>
      <FilaDeAjuste titulo={titulo} sub={falta ?? sub}>
        <Boton
          ref={suBoton}
          ocupado={ocupado || espera}
          textoOcupado={espera ? 'Espera…' : haciendo}
          disabled={falta !== null}
          onClick={alTocar}
        >
          {boton}
        </Boton>
      </FilaDeAjuste>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: los botones de adentro sí atienden el teclado */}
      <div className="apa-abajo" role="status" onClick={conservarFoco}>
        {children}
      </div>
    </>
  );
}

/** Corre una prueba a la vez y guarda cómo salió. */
export function usePrueba<R extends ResultadoAparato>(probar: () => Promise<R>) {
  const [ocupado, setOcupado] = useState(false);
  const [resultado, setResultado] = useState<R | null>(null);
  const correr = async () => {
    setResultado(null);
    setOcupado(true);
    const salio = await probar();
    setOcupado(false);
    setResultado(salio);
    return salio;
  };
  return { ocupado, resultado, correr, olvidar: () => setResultado(null) };
}

interface PropiedadesDePruebaSencilla<R extends ResultadoAparato> {
  boton: string;
  haciendo: string;
  falta: string | null;
  accion: () => Promise<R>;
  /** Qué decir si salió bien. */
  bien: (resultado: Extract<R, { ok: true }>) => string;
}

const NotaDeResultado = <R extends ResultadoAparato>({
  resultado,
  bien,
}: {
  resultado: R | null;
  bien: (resultado: Extract<R, { ok: true }>) => string;
}) =>
  resultado &&
  (resultado.ok ? (
    <NotaDeEfecto>{bien(resultado as Extract<R, { ok: true }>)}</NotaDeEfecto>
  ) : (
    <NotaDeEfecto tono="bad">{mensajeDeAparato(resultado)}</NotaDeEfecto>
  ));

/** Un botón que dice al lado cómo le fue. */
export function BotonConNota<R extends ResultadoAparato>({
  boton,
  haciendo,
  falta,
  accion,
  bien,
}: PropiedadesDePruebaSencilla<R>) {
  const { ocupado, resultado, correr } = usePrueba(accion);
  return (
    <>
      <Boton
        ocupado={ocupado}
        textoOcupado={haciendo}
        disabled={falta !== null}
        title={falta ?? undefined}
        onClick={correr}
      >
        {boton}
      </Boton>
      <NotaDeResultado resultado={resultado} bien={bien} />
    </>
  );
}

/** Un renglón con su botón, que abajo dice cómo le fue. */
export function ResultadoDePrueba<R extends ResultadoAparato>({
  accion,
  bien,
  ...fila
}: PropiedadesDePruebaSencilla<R> & { titulo: string; sub: string }) {
  const { ocupado, resultado, correr } = usePrueba(accion);
  return (
    <FilaDePrueba {...fila} ocupado={ocupado} alTocar={correr}>
      <NotaDeResultado resultado={resultado} bien={bien} />
    </FilaDePrueba>
  );
}
