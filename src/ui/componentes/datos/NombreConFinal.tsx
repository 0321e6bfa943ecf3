import type { ReactNode } from 'react';
import './NombreConFinal.css';

/** Las últimas palabras son las que caben en doce letras, o la última si es más larga: "Light 1.8 L", "4 kg (azul)". */
const PRINCIPIO_Y_FINAL = /^(.+?)\s+(\S.{0,11}|\S+)$/;

/** Los que caben en dos renglones, o casi, se leen de corrido. */
const LETRAS_EN_DOS_RENGLONES = 30;

interface Propiedades {
  children: string;
  className?: string;
  /** De uno largo, el final pasa entero al segundo renglón. */
  dosRenglones?: boolean;
  /** Cómo se escribe cada parte, si algo va en negritas. */
  escribir?: (parte: string) => ReactNode;
}

/** Un nombre que no cabe cede en medio: dos que empiezan igual se distinguen por su final. */
export function NombreConFinal({
  children: nombre,
  className = '',
  dosRenglones,
  escribir = (parte) => parte,
}: Propiedades) {
  const cabe = dosRenglones && nombre.length <= LETRAS_EN_DOS_RENGLONES;
  const [, principio = nombre, final] = (!cabe && PRINCIPIO_Y_FINAL.exec(nombre)) || [];
  return (
    <span className={`con-final ${className}`.trim()} data-dos-renglones={dosRenglones ? '' : undefined}>
      <span>{escribir(principio)}</span>
      {final && (
        <>
          {' '}
          <span>{escribir(final)}</span>
        </>
      )}
    </span>
  );
}
