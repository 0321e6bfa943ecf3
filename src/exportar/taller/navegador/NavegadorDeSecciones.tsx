/*
 * Decides which screen to show from the route alone: its first step names the section and its last
 * step tells how far in the user is. Screens move deeper through `entrar` or finish by calling
 * `abrir` with the sheet to create. The common report is the exception, since it writes to the
 * tree directly.
 */
import { useState } from 'react';
import { nuevoElemento } from '../../../reglas/taller/crear.ts';
import {
  type OpcionDeSeccion,
  SECCIONES_TALLER,
  type SeccionTaller,
} from '../../../reglas/taller/secciones.datos.ts';
import type { EntradaDeRuta } from '../../../reglas/taller/tipos.ts';
import type { AbrirHoja } from '../tipos.ts';
import type { DocumentoEnUso } from '../useDocumentoTaller.ts';
import { DelReporteComun } from './DelReporteComun.tsx';
import { ElegirCategoria } from './ElegirCategoria.tsx';
import { ElegirProductos } from './ElegirProductos.tsx';
import { ElegirQuienes } from './ElegirQuienes.tsx';
import { OpcionesDeSeccion } from './OpcionesDeSeccion.tsx';
import { PrimerNivel } from './PrimerNivel.tsx';
import { pasoDeSeccion } from './piezas.tsx';
import './Navegador.css';

interface Propiedades {
  ruta: readonly EntradaDeRuta[];
  setRuta: (ruta: EntradaDeRuta[]) => void;
  abrir: AbrirHoja;
  setArbol: DocumentoEnUso['setArbol'];
  setAviso: (aviso: string) => void;
}

/** En cuadros de la hoja. */
const ALTO_TABLA = 60;
const ALTO_CUADRO = 32;

/** De qué quiere hablar la persona, hasta llegar a la hoja donde lo arma. */
export function NavegadorDeSecciones({ ruta, setRuta, abrir, setArbol, setAviso }: Propiedades) {
  // Kept here, above the selection screens, so that it survives their renders and `entrar` can
  // empty it.
  const [elegidos, setElegidos] = useState<string[]>([]);
  // Clears the marks before moving on, because ids marked on one screen may not belong to the
  // next.
  const entrar = (otra: EntradaDeRuta[]) => {
    setElegidos([]);
    setRuta(otra);
  };
  const abrirOpcion = (seccion: SeccionTaller, opcion: OpcionDeSeccion) => {
    const { id, nombre } = opcion;
    // Built from the section and not from `ruta`, since the first level can open an option while
    // the route is still empty.
    const suRuta: EntradaDeRuta[] = [pasoDeSeccion(seccion), { tipo: 'opcion', id, nombre }];
    // An option without `pieza` opens an empty sheet, passing its own fields on as the request.
    if (!('pieza' in opcion)) {
      abrir({ titulo: nombre, ...opcion }, suRuta);
      return;
    }
    const { pieza } = opcion;
    const h = pieza.tipo === 'tabla' ? ALTO_TABLA : ALTO_CUADRO;
    // An option with `pieza` opens the sheet with that element already placed at row 0, with a
    // height that depends on whether it is a table.
    abrir({ titulo: nombre }, suRuta, [nuevoElemento('pieza', 0, { titulo: nombre, pieza, h })]);
  };

  // An empty route or an unknown section id finds nothing and leads back to the first level.
  const seccion = SECCIONES_TALLER.find(({ id }) => id === ruta[0]?.id);
  const ultimo = ruta.at(-1);
  if (!seccion || !ultimo) return <PrimerNivel entrar={entrar} abrirOpcion={abrirOpcion} />;

  const elegir = { elegidos, setElegidos, ruta, abrir };
  switch (seccion.elegir) {
    case 'productos':
      // Products take two steps: a route ending in a category shows its products, and any other
      // shows the categories.
      return ultimo.tipo === 'categoria' ? (
        <ElegirProductos categoria={ultimo} {...elegir} />
      ) : (
        <ElegirCategoria seccion={seccion} alElegir={(paso) => entrar([...ruta, paso])} />
      );
    case 'categorias':
    case 'clientes':
    case 'proveedores':
      return (
        <ElegirQuienes
          seccion={seccion}
          quienes={seccion.elegir}
          abrirOpcion={(opcion) => abrirOpcion(seccion, opcion)}
          {...elegir}
        />
      );
    default:
      return seccion.comun ? (
        <DelReporteComun setArbol={setArbol} setAviso={setAviso} />
      ) : (
        <OpcionesDeSeccion seccion={seccion} abrirOpcion={(opcion) => abrirOpcion(seccion, opcion)} />
      );
  }
}
