/*
 * Asks which money paid for something and stores the answer in datos under clave. Each option
 * spells out its effect with the amounts at hand, and two answers bring out something more: a
 * warning when the drawer falls short, or a field for the name of whoever paid. The warning only
 * informs; the choice stays stored.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Pesos } from '../../../../base/tipos/comunes.ts';
import { usePesosDelTurno } from '../../caja/usePesosDelTurno.ts';
import { type FuenteDePago, repartirPago } from '../lecturas.ts';
import { ElegirUna } from './Elegir.tsx';
import { AvisoDePaso } from './Lineas.tsx';
import { PreguntaAparte } from './PreguntaAparte.tsx';
import { CampoTexto, type ConDatos } from './Textos.tsx';

export interface PropiedadesDeElegirFuente extends ConDatos {
  total: Pesos;
  /** Lo que hay en el cajón. */
  enCaja: Pesos;
  clave?: string;
  titulo?: string;
}

export function ElegirFuente(propiedades: PropiedadesDeElegirFuente) {
  const { datos, set, total, enCaja, clave = 'fuente', titulo = '¿Con qué dinero se pagó?' } = propiedades;
  // A drawer with exactly the total is enough: 500 against 500 gives false.
  const noAlcanza = total > enCaja;
  // The hook is called on each render and the function it returns makes the text, which the option
  // and the warning share.
  const hay = usePesosDelTurno()(enCaja);
  // Worked out as mixto whatever is chosen, because that option has to show its split before
  // anyone picks it. With a total of 100 and an empty drawer, it reads 0 from the drawer and 100
  // from savings.
  const { montoDesdeCaja, montoExterno } = repartirPago('mixto', total, enCaja);
  return (
    <PreguntaAparte titulo={titulo}>
      <ElegirUna<FuenteDePago>
        columnas={2}
        valor={datos[clave]}
        onElegir={(fuente) => set({ [clave]: fuente })}
        opciones={[
          { id: 'caja', titulo: 'Del cajón de hoy', detalle: noAlcanza ? `Solo hay ${hay}` : `Hay ${hay}` },
          {
            id: 'mixto',
            titulo: 'Parte del cajón',
            detalle: `${formatearPesos(montoDesdeCaja)} del cajón, ${formatearPesos(montoExterno)} de lo guardado`,
          },
          {
            id: 'guardado',
            titulo: 'Ventas guardadas',
            detalle: 'De días anteriores, sin tocar el cajón',
          },
          { id: 'tercero', titulo: 'Lo puso alguien', detalle: 'La tienda queda debiendo' },
        ]}
      />
      {datos[clave] === 'caja' && noAlcanza && (
        <AvisoDePaso alto>
          En el cajón hay {hay} y esto cuesta {formatearPesos(total)}. Elige otra opción.
        </AvisoDePaso>
      )}
      {datos[clave] === 'tercero' && (
        <CampoTexto
          foco
          clave="dueno"
          datos={datos}
          set={set}
          etiqueta="¿Quién lo puso?"
          pista="Para saber a quién reponerle."
          placeholder="Nombre"
        />
      )}
    </PreguntaAparte>
  );
}
