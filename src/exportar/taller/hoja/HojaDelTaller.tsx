/*
 * Edits the open sheet: its name, its elements and the window used to fill in each one. The sheet
 * itself belongs to the parent and changes only through `setTaller`; selection, open panel and
 * open window are local. Adding goes through `agregar`, an element's own actions through
 * `atender`, and a finished window through `terminar`; additions, canvas edits and finished
 * windows all end in `poner`, which marks the sheet as changed. Nothing reaches the PDF until the
 * header button calls `onAgregar`.
 */
import { useState } from 'react';
import { contarCon } from '../../../base/texto.ts';
import { AIRE, conAltoParaSusRenglones } from '../../../reglas/taller/altoDeTabla.ts';
import { tituloDeElemento } from '../../../reglas/taller/comparaciones.ts';
import { nuevoElemento } from '../../../reglas/taller/crear.ts';
import { filaMasBaja } from '../../../reglas/taller/moverRecuadro.ts';
import type { ElementoLienzo, HojaAbierta } from '../../../reglas/taller/tipos.ts';
import { AsistenteDeDatos } from '../../../ui/compartido/taller/asistente/AsistenteDeDatos.tsx';
import { AsistenteDeLista } from '../../../ui/compartido/taller/asistente/AsistenteDeLista.tsx';
import { EditorLienzo } from '../../../ui/compartido/taller/lienzo/EditorLienzo.tsx';
import type { AccionDeElemento } from '../../../ui/compartido/taller/vistas/partes.tsx';
import { Boton } from '../../../ui/componentes/controles/Boton.tsx';
import type { DocumentoEnUso } from '../useDocumentoTaller.ts';
import { AgregarALaHoja, type Desplegable } from './AgregarALaHoja.tsx';
import { PeriodoDeCuadro } from './PeriodoDeCuadro.tsx';
import './HojaDelTaller.css';

interface Propiedades {
  taller: HojaAbierta;
  /** Está en el PDF, quizá sin los últimos cambios. */
  yaEsta: boolean;
  setTaller: DocumentoEnUso['setTaller'];
  onAgregar: () => void;
}

interface VentanaDeElemento {
  /** Como estaba al abrirla, por si lo quitaron mientras. */
  el: ElementoLienzo;
  /**
   * 'lista' and 'pieza' each have their own window; 'agregar' and 'editar' share the data
   * assistant, which receives the mode.
   */
  modo: 'agregar' | 'editar' | 'lista' | 'pieza';
}

/**
 * In `ch` units. The name field grows with its text plus two: 5 letters ask for 7 and stay at 14,
 * while 20 letters give 22.
 */
const ANCHO_MINIMO = 14;

/** La hoja que se está armando: su nombre, con qué llenarla y cómo va. */
export function HojaDelTaller({ taller, yaEsta, setTaller, onAgregar }: Propiedades) {
  const { titulo, contexto, lienzo, cambios } = taller;
  const { elementos } = lienzo;
  const [sel, setSel] = useState<string | null>(null);
  const [ventana, setVentana] = useState<VentanaDeElemento | null>(null);
  const [desplegado, setDesplegado] = useState<Desplegable | null>(null);

  // `antes &&` leaves a closed sheet closed: if it is already null, a late change does not bring
  // it back.
  const poner = (nuevos: ElementoLienzo[]) =>
    setTaller((antes) => antes && { ...antes, lienzo: { elementos: nuevos }, cambios: true });
  const agregar = (nuevos: ElementoLienzo[]) => {
    poner([...elementos, ...nuevos]);
    setSel(nuevos[0]?.id ?? null);
    setDesplegado(null);
  };
  // New things go below everything else: the lowest occupied row plus the gap `AIRE`, or row 0 on
  // an empty sheet.
  const fila = elementos.length ? filaMasBaja(elementos) + AIRE : 0;

  const atender = (cual: string, accion: AccionDeElemento) => {
    const el = elementos.find((uno) => uno.id === cual);
    if (!el) return;
    // 'nueva' is handled first because it opens the shapes panel and is not a window mode. After
    // that, lists and ready-made tables choose the window by their type, whatever the action was.
    if (accion === 'nueva') setDesplegado('forma');
    else if (el.tipo === 'lista' || el.tipo === 'pieza') setVentana({ el, modo: el.tipo });
    else setVentana({ el, modo: accion });
  };
  // Replaces the element with the same id. If it was removed while its window was open, nothing
  // matches and it is not put back.
  const terminar = (el: ElementoLienzo) => {
    // The title is settled before the height is worked out, so the height is computed from the
    // element as it will be stored.
    const lleno = conAltoParaSusRenglones({ ...el, titulo: tituloDeElemento(el) }, elementos, new Date());
    poner(elementos.map((otro) => (otro.id === el.id ? lleno : otro)));
    setVentana(null);
  };
  // Prefers the element as it stands on the sheet now, and uses the copy kept in `ventana` only
  // when the id is no longer found.
  const abierto = ventana && {
    el: elementos.find((otro) => otro.id === ventana.el.id) ?? ventana.el,
    contexto,
    onListo: terminar,
    onCerrar: () => setVentana(null),
  };
  return (
    <div className="hoja-taller">
      <header>
        <input
          className="hoja-nombre"
          aria-label="Nombre de esta hoja"
          maxLength={80}
          style={{ width: `${Math.max(ANCHO_MINIMO, titulo.length + 2)}ch` }}
          value={titulo}
          onChange={({ target }) =>
            setTaller((antes) => antes && { ...antes, titulo: target.value, cambios: true })
          }
        />
        <p>
          {contexto.fuente === 'tienda' ? 'Toda la tienda' : contarCon(contexto.ids.length, 'elegido')} ·{' '}
          {contarCon(elementos.length, 'cosa')} en la hoja
        </p>
        <Boton
          tipo={yaEsta && !cambios ? 'sereno' : 'principal'}
          disabled={elementos.length === 0}
          onClick={onAgregar}
        >
          {textoDelBoton(yaEsta, cambios)}
        </Boton>
      </header>
      <AgregarALaHoja
        contexto={contexto}
        titulo={titulo}
        fila={fila}
        desplegado={desplegado}
        alDesplegar={setDesplegado}
        alAgregar={agregar}
        alPonerLista={() => {
          // A list over the whole store starts with no ids; otherwise it gets a copy of them, so
          // editing the list cannot alter the sheet's context.
          const ids = contexto.fuente === 'tienda' ? [] : [...contexto.ids];
          const el = nuevoElemento('lista', fila, { fuente: contexto.fuente, ids });
          agregar([el]);
          setVentana({ el, modo: 'lista' });
        }}
      />
      <div className="hoja-papel">
        <EditorLienzo elementos={elementos} onCambiar={poner} sel={sel} onSel={setSel} onAccion={atender} />
      </div>
      {abierto && ventana.modo === 'lista' && <AsistenteDeLista {...abierto} />}
      {abierto && ventana.modo === 'pieza' && <PeriodoDeCuadro {...abierto} />}
      {abierto && (ventana.modo === 'agregar' || ventana.modo === 'editar') && (
        <AsistenteDeDatos modo={ventana.modo} {...abierto} />
      )}
    </div>
  );
}

/**
 * Being absent from the PDF wins over having changes: a sheet not yet there says 'Agregar al PDF'
 * in both cases.
 */
function textoDelBoton(yaEsta: boolean, cambios: boolean): string {
  if (!yaEsta) return 'Agregar al PDF';
  return cambios ? 'Guardar cambios en el PDF' : 'Guardado en el PDF ✓';
}
