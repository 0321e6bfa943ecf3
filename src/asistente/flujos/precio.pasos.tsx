/*
 * Holds the two questions of a price change: which product and what price. The price step writes
 * text into ajuste or precioFinal and shows the resulting price, margin and warnings as derivar
 * recalculates them. It does no arithmetic itself, so the formulas are changed in precio.ts.
 */
import { formatearPesos, formatearPorcentaje } from '../../base/formatos.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoPesos } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { DatosPrecio, PrecioDerivado } from './precio.ts';
import { QueProducto } from './QueProducto.tsx';

type Paso = PropiedadesDePaso<DatosPrecio, PrecioDerivado>;

function AComoLoDejas({ datos, set, d }: Paso) {
  const { nuevo, sePierde, estorba } = d;
  const ahora = `Ahora está en ${formatearPesos(d.actual)}`;
  // The mode decides which answer the field writes to. campo.clave is also the React key, so
  // switching modes mounts a new input instead of reusing the one tied to the other answer.
  const campo =
    datos.modo === 'ajuste'
      ? ({
          clave: 'ajuste',
          etiqueta: 'Cuánto cambia',
          pista: `${ahora}. Con signo menos para bajarle.`,
        } as const)
      : ({
          clave: 'precioFinal',
          etiqueta: 'Precio nuevo',
          pista: `${ahora} y te cuesta ${formatearPesos(d.costo)}.`,
        } as const);
  // The figures appear only for a price above 0. Falling below cost takes precedence over missing
  // the target margin: it turns the margin red and replaces the notice about the target, while a
  // clash with another price is shown alongside either one.
  return (
    <>
      <ElegirUna
        columnas={2}
        valor={datos.modo}
        onElegir={(modo) => set({ modo })}
        opciones={[
          { id: 'final', titulo: 'Dejarlo en…', detalle: 'El precio que quiero que tenga' },
          { id: 'ajuste', titulo: 'Subirle o bajarle', detalle: 'En pesos, sobre el de ahora' },
        ]}
      />
      <CampoPesos key={campo.clave} foco {...campo} datos={datos} set={set} />
      {nuevo > 0 && (
        <BloqueDatos>
          <RenglonDato etiqueta="Quedaría en" valor={formatearPesos(nuevo)} tono="ok" />
          <RenglonDato
            etiqueta="Margen que te deja"
            valor={formatearPorcentaje(d.margen)}
            tono={sePierde ? 'bad' : d.bajoObjetivo ? 'warn' : 'ok'}
          />
        </BloqueDatos>
      )}
      {estorba && <AvisoDePaso alto>{estorba}</AvisoDePaso>}
      {sePierde ? (
        <AvisoDePaso alto>{sePierde}</AvisoDePaso>
      ) : (
        d.bajoObjetivo && (
          <AvisoDePaso>
            Tu objetivo es {d.objetivo}%. Para llegar tendrías que cobrarlo a{' '}
            {formatearPesos(d.precioObjetivo)}.
          </AvisoDePaso>
        )
      )}
    </>
  );
}

export const PASOS_PRECIO: readonly PasoFlujo<DatosPrecio, PrecioDerivado>[] = [
  {
    id: 'producto',
    titulo: '¿A qué producto?',
    ayuda: 'Toca el que quieres mover. Si dijiste su nombre y hay varios, aquí están.',
    aplica: (_, { prod }) => !prod,
    completo: (_, { prod }) => prod !== null,
    Campo: QueProducto,
  },
  {
    id: 'cifra',
    titulo: '¿A cómo lo dejas?',
    ayuda: 'Escribe el precio nuevo, o cuánto quieres subirle o bajarle.',
    // A figure given from the start skips this question even if it is unacceptable; objecion then
    // explains why.
    aplica: (_, { hayCifra }) => !hayCifra,
    // A price below cost does complete the step, since sePierde isn't looked at here. Turning it
    // down is up to objecion.
    completo: (_, { nuevo, estorba }) => nuevo > 0 && !estorba,
    Campo: AComoLoDejas,
  },
];
