/*
 * Keeps the list of comparison cards and everything that can be done with them: add, edit,
 * duplicate, remove and copy to the PDF. The list is read from storage on mount, and each change
 * is written back through `poner`. Cards receive one object of handlers and report by id or by
 * card, so the state stays here. The wizard works on a card already in the list, and its result is
 * merged into that card by id.
 */
import { useState } from 'react';
import type { RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import {
  elementoGrafica,
  periodoPersonalizado,
  type TarjetaComparacion,
  tarjetasDeComparacion,
  tituloDeElemento,
} from '../../../../reglas/taller/comparaciones.ts';
import { nuevoIdTaller } from '../../../../reglas/taller/crear.ts';
import { guardarComparaciones, leerComparaciones } from '../../../../state/comparaciones.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { agregarAlPDF } from '../../../../state/taller.ts';
import { AsistenteDeDatos } from '../../../compartido/taller/asistente/AsistenteDeDatos.tsx';
import { useManos } from '../../../componentes/comunes/useManos.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconPlus } from '../../../componentes/iconos/iconos.ts';
import { type ManosDelTablero, TarjetaDelTablero } from './TarjetaDelTablero.tsx';
import './Tablero.css';

interface Propiedades {
  rangoA: RangoFechas;
  rangoB: RangoFechas;
}

interface Asistente {
  /** Como estaba al abrirlo, por si la quitaron mientras. */
  tarjeta: TarjetaComparacion;
  /**
   * Handed on to the wizard as it is; a card created by `nueva` opens with 'agregar'.
   */
  modo: 'agregar' | 'editar';
}

/**
 * Shared by the wizard and by the origin of pieces sent to the PDF, so both speak of the whole
 * store.
 */
const DE_LA_TIENDA = { fuente: 'tienda' as const, ids: ['tienda'] };

/** Las comparaciones que la persona arma y conserva. */
export function TableroComparaciones({ rangoA, rangoB }: Propiedades) {
  const { categorias, toast } = useStore((t) => ({ categorias: t.categoriasActivas, toast: t.toast }));
  // The function itself is passed, not its result, so storage is read on the first render and not
  // on later ones.
  const [tarjetas, setTarjetas] = useState(leerComparaciones);
  const [sel, setSel] = useState<string | null>(null);
  const [asistente, setAsistente] = useState<Asistente | null>(null);
  const [rapidas, setRapidas] = useState(false);
  const hoy = new Date();
  // Rebuilt on each render from the pickers above, but used just for new cards and for the button
  // that puts A and B in all of them. Existing cards keep their own periods when the pickers move.
  const periodos = [periodoPersonalizado(rangoA, 'A', hoy), periodoPersonalizado(rangoB, 'B', hoy)];

  // The one way to change the list, so that storage and screen hold the same cards. Callers build
  // `lista` from the `tarjetas` of their render: make one call per action, because a second would
  // start from the same old list and undo the first.
  const poner = (lista: TarjetaComparacion[]) => {
    guardarComparaciones(lista);
    setTarjetas(lista);
  };
  // Puts the card first, selects it and closes the quick list.
  const agregar = (tarjeta: TarjetaComparacion) => {
    poner([tarjeta, ...tarjetas]);
    setSel(tarjeta.id);
    setRapidas(false);
  };
  // Cards with another id keep the same object, which lets their memoized views skip the redraw.
  // An id that is no longer in the list changes nothing.
  const cambiar = (id: string, cambios: Partial<TarjetaComparacion>) =>
    poner(tarjetas.map((otra) => (otra.id === id ? { ...otra, ...cambios } : otra)));
  // A deep clone, so that editing the copy can't reach the periods or data of the original. The
  // new id comes after the clone to replace the old one, and `cambios` comes last so it wins over
  // both.
  const copiar = <T extends object>(tarjeta: TarjetaComparacion, cambios?: T) => ({
    ...structuredClone(tarjeta),
    id: nuevoIdTaller('e'),
    ...cambios,
  });
  const llevarAlPDF = (tarjeta: TarjetaComparacion) => {
    // `ancho` belongs to the board and is taken out; on the PDF canvas the element is placed by x,
    // y, w and h instead. It starts at the corner 0, 0 with size 72 by 32.
    const { ancho: _, ...elemento } = copiar(tarjeta, { x: 0, y: 0, w: 72, h: 32 });
    agregarAlPDF({
      id: nuevoIdTaller('n'),
      tipo: 'pieza',
      titulo: tarjeta.titulo || 'Comparación',
      mostrarTitulo: true,
      lienzo: { elementos: [elemento] },
      origen: { contexto: DE_LA_TIENDA, ruta: [] },
    });
    toast('Va en el PDF: está en el resumen de «Exportación avanzada».');
  };
  // A plain object literal here would be new on each render and would defeat the memo of the
  // cards.
  const manos = useManos<ManosDelTablero>({
    elegir: setSel,
    cambiar,
    abrir: (tarjeta, modo) => setAsistente({ tarjeta, modo }),
    // The copy lands right after its original: duplicating P in [P, T] gives [P, copy, T].
    // `indexOf` compares by identity, so it needs the very object held in the list; one not found
    // gives -1 + 1 = 0 and the copy goes first.
    duplicar: (tarjeta) => poner(tarjetas.toSpliced(tarjetas.indexOf(tarjeta) + 1, 0, copiar(tarjeta))),
    llevarAlPDF,
    // An open wizard survives the removal, because it falls back on the card stored when it was
    // opened.
    quitar: (id) => poner(tarjetas.filter((otra) => otra.id !== id)),
  });
  // The card enters the list before the wizard opens, since `onListo` merges by id and needs to
  // find it there. Closing the wizard without finishing therefore leaves the new card on the
  // board.
  const nueva = () => {
    const tarjeta = elementoGrafica(periodos);
    agregar(tarjeta);
    setAsistente({ tarjeta, modo: 'agregar' });
  };

  return (
    <section className="tablero" aria-labelledby="tablero-titulo">
      <header>
        <div>
          <h3 id="tablero-titulo">Tu mesa de comparaciones</h3>
          <p>
            Compara lo que quieras: ventas, mermas, un producto contra otro, categorías… Cada tarjeta trae sus
            propios datos y sus periodos; arriba eliges A y B.
          </p>
        </div>
        {tarjetas.length > 0 && (
          <Boton
            title="Pone A y B de arriba en todas las tarjetas"
            onClick={() => poner(tarjetas.map((t) => ({ ...t, periodos: structuredClone(periodos) })))}
          >
            Usar A y B en todas
          </Boton>
        )}
        <Boton aria-expanded={rapidas} onClick={() => setRapidas(!rapidas)}>
          ✦ Rápidas
        </Boton>
        <Boton tipo="principal" icono={IconPlus} onClick={nueva}>
          Nueva comparación
        </Boton>
      </header>
      {rapidas && (
        <div className="rp-rapidas tablero-rapidas">
          {tarjetasDeComparacion(periodos, categorias).map(({ id, nombre, desc, crear }) => (
            <button key={id} type="button" onClick={() => agregar(crear())}>
              <strong>{nombre}</strong>
              <small>{desc}</small>
            </button>
          ))}
        </div>
      )}
      {tarjetas.length === 0 && (
        <p className="card tablero-vacio">
          Todavía no hay comparaciones. Empieza con una rápida, o arma la tuya con «Nueva comparación».
        </p>
      )}
      <div className="tablero-tarjetas">
        {tarjetas.map((tarjeta) => (
          <TarjetaDelTablero key={tarjeta.id} tarjeta={tarjeta} elegida={tarjeta.id === sel} manos={manos} />
        ))}
      </div>
      {asistente && (
        <AsistenteDeDatos
          el={tarjetas.find(({ id }) => id === asistente.tarjeta.id) ?? asistente.tarjeta}
          contexto={DE_LA_TIENDA}
          modo={asistente.modo}
          sub="Elige qué comparar, de quién y en qué periodos. A y B ya vienen puestos; agrega los que quieras."
          onListo={(el) => {
            // The title is worked out again from the chosen data, replacing the one it had. If the
            // card was removed meanwhile, no id matches and the result is dropped.
            cambiar(el.id, { ...el, titulo: tituloDeElemento(el, 'Comparación') });
            setAsistente(null);
          }}
          onCerrar={() => setAsistente(null)}
        />
      )}
    </section>
  );
}
