import { type ComponentType, memo } from 'react';
import type { TipoElemento } from '../../../../reglas/taller/tipos.ts';
import { EsperaDeGrafica } from '../../../componentes/grafica/GraficaMesa.tsx';
import { SinPrisa } from '../../../componentes/grafica/SinPrisa.tsx';
import { CIFRAS_TAPADAS } from '../../mesa/aPapel/piezaAPapel.ts';
import { type PropiedadesDeVistaDeElemento, TituloElemento, VacioElemento } from './partes.tsx';
import { useTapado } from './useDatosDeElemento.ts';
import { VistaDeCuadro } from './VistaDeCuadro.tsx';
import { VistaGrafica } from './VistaGrafica.tsx';
import { VistaCifras, VistaLista, VistaTabla } from './VistasDeTabla.tsx';
import { VistaTexto } from './VistaTexto.tsx';
import './Vistas.css';

type Vista = ComponentType<PropiedadesDeVistaDeElemento>;

const VISTAS: Readonly<Record<TipoElemento, { Vista: Vista; titulo?: string }>> = {
  grafica: { Vista: VistaGrafica, titulo: 'Gráfica' },
  tabla: { Vista: VistaTabla, titulo: 'Tabla' },
  cifras: { Vista: VistaCifras, titulo: 'Cifras' },
  lista: { Vista: VistaLista, titulo: 'Lista' },
  texto: { Vista: VistaTexto },
  pieza: { Vista: VistaDeCuadro, titulo: 'Cuadro' },
};

/** Un elemento de la hoja con los números de ahora, como va a salir en el papel. */
export const VistaElemento = memo(function VistaElemento(propiedades: PropiedadesDeVistaDeElemento) {
  const { el } = propiedades;
  const tapado = useTapado(el);
  // Otra versión pudo guardar elementos que esta no conoce.
  if (!Object.hasOwn(VISTAS, el.tipo)) return null;
  const { Vista, titulo } = VISTAS[el.tipo];
  return (
    <div className="lz-vista">
      {titulo && <TituloElemento {...propiedades} defecto={titulo} />}
      {tapado ? (
        <VacioElemento texto={CIFRAS_TAPADAS} />
      ) : titulo ? (
        // Una hoja llena se arma de a poco. Un texto no espera: ya se está escribiendo en él.
        <SinPrisa espera={<EsperaDeGrafica alto="100%" />}>
          <Vista {...propiedades} />
        </SinPrisa>
      ) : (
        <Vista {...propiedades} />
      )}
    </div>
  );
});
