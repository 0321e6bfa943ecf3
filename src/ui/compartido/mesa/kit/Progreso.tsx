/*
 * Draws a list of advances towards a limit, as bars or as small rings according to vista. Progreso
 * settles the hidden and empty cases first, then picks one component for the whole list. Both
 * components take their fill from porcentajeAcotado and their wording from cuanto.
 */
import type { CSSProperties } from 'react';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { ItemDeProgreso } from '../../../../reglas/piezas/tipos.ts';
import { leerPaleta } from '../../../componentes/grafica/paleta.ts';
import { SIN_NADA } from '../vacios.datos.ts';
import { Hueco } from '../vistas/marco.tsx';
import type { PropiedadesDeVista } from '../vistas/vista.ts';
import { Aro } from './Aro.tsx';
import { porcentajeAcotado } from './porcentajeAcotado.ts';
import { TemaDelKit } from './TemaDelKit.tsx';

/**
 * The unit goes only after the first figure, as in "3 kg de 10".
 */
const cuanto = ({ valor, tope, formato, unidad }: ItemDeProgreso): string =>
  `${formatearValor(valor, formato)}${unidad ? ` ${unidad}` : ''} de ${formatearValor(tope, formato)}`;

export function Progreso({ datos, discreto }: PropiedadesDeVista<'progreso'>) {
  const { items, ocultos, sensible, vista } = datos;
  // Sensitivity belongs to the whole piece here, so nothing is masked item by item: no name,
  // figure or fill is drawn. It comes before the empty check, so a sensitive empty list shows this
  // notice too.
  if (discreto && sensible) return <p className="mesa-tapada">En modo discreto no se enseña este avance.</p>;
  if (items.length === 0) return <Hueco alto={120}>{SIN_NADA.progreso}</Hueco>;
  const Item = vista === 'anillos' ? Anillo : Barra;
  return (
    <TemaDelKit>
      <ul className="kit-progreso" data-vista={vista}>
        {items.map((item, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: dos pueden llamarse igual
          <Item key={i} item={item} />
        ))}
      </ul>
      {ocultos > 0 && <p className="kit-resto">y {ocultos} más.</p>}
    </TemaDelKit>
  );
}

const Barra = ({ item }: { item: ItemDeProgreso }) => (
  <li>
    <span>{item.nombre}</span>
    <small>{cuanto(item)}</small>
    <i
      className="bar"
      style={
        {
          '--nivel': porcentajeAcotado(item.parte) / 100,
          '--color-nivel': leerPaleta().tono(item.tono),
        } as CSSProperties
      }
    />
  </li>
);

function Anillo({ item }: { item: ItemDeProgreso }) {
  // The ring uses the exact fill and only the text is rounded: a parte of 0.456 fills 45.6 and
  // reads 46%.
  const lleno = porcentajeAcotado(item.parte);
  return (
    <li>
      <Aro porcentaje={lleno} tamano={68} trazo={6} color={leerPaleta().tono(item.tono)}>
        {Math.round(lleno)}%
      </Aro>
      <span>{item.nombre}</span>
      <small>{cuanto(item)}</small>
    </li>
  );
}
