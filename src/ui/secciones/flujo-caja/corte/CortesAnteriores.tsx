/*
 * Lists past cash cuts in a table, seven at first and the rest on request, with buttons to view,
 * print or correct each one. The rows come straight from the store, while local state holds the
 * cut picked for the detail or for the correction, null meaning none. A confirmed correction goes
 * back to the store by cut id, with the new amount and the reason.
 */
import { useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Corte } from '../../../../base/tipos/caja.ts';
import { veredictoDelCorte } from '../../../../reglas/caja/cierre.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { BotonImprimirCorte } from '../../../compartido/caja/BotonImprimirCorte.tsx';
import { DetalleDeCorte } from '../../../compartido/caja/DetalleDeCorte.tsx';
import { DialogoCorregirArqueo } from '../../../compartido/caja/DialogoCorregirArqueo.tsx';
import { LlegoDespues } from '../../../compartido/caja/LlegoDespues.tsx';
import { diaDeApertura, horarioDelCorte } from '../../../compartido/caja/textosDelCorte.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { type ColumnaDeTabla, Tabla } from '../../../componentes/listas/Tabla.tsx';
import './CortesAnteriores.css';

/**
 * Serves both the short table and the late-arrival note, and both count from the start of the
 * list, so they rely on the store giving the newest cuts first.
 */
const CORTES_POR_PAGINA = 7;
/**
 * The sign is written by hand because the amount is formatted from its absolute value: a
 * diferencia of -35 judged as falta shows "− " and then 35 pesos. Cuts that cuadra carry no sign.
 */
const SIGNOS = { cuadra: '', falta: '− ', sobra: '+ ' };
const TONOS = { cuadra: undefined, falta: 'neg', sobra: 'pos' } as const;

export function CortesAnteriores() {
  const { cortes, corregirConteo } = useStore((t) => ({
    cortes: t.cortes,
    corregirConteo: t.corregirConteo,
  }));
  const [abierto, setAbierto] = useState<Corte | null>(null);
  // Holds the whole cut for the dialog, but only its id is sent on confirming. The confirm
  // callback tests it again because it can be null.
  const [porCorregir, setPorCorregir] = useState<Corte | null>(null);
  const [todos, setTodos] = useState(false);
  const columnas: readonly ColumnaDeTabla<Corte>[] = [
    {
      titulo: 'Cuándo',
      crece: 3,
      // The position is looked up by reference in the full list, which works because the rows are
      // that list or a slice of it, holding the same objects. If the rows were copies, indexOf
      // would give -1, which is also below 7, and the note would be drawn on every row.
      celda: (corte) => (
        <>
          <strong>{diaDeApertura(corte)}</strong>
          <small>{horarioDelCorte(corte)}</small>
          {/* A los de antes ya no les llega nada de una computadora sin internet. */}
          {cortes.indexOf(corte) < CORTES_POR_PAGINA && <LlegoDespues corte={corte} />}
        </>
      ),
    },
    { titulo: 'Quién', lado: 'izquierda', crece: 2, celda: ({ empleado }) => empleado },
    { titulo: 'Vendido', celda: ({ vendido }) => formatearPesos(vendido) },
    { titulo: 'Esperado', celda: ({ esperado }) => formatearPesos(esperado) },
    { titulo: 'Contado', celda: (corte) => <Contado corte={corte} /> },
    {
      titulo: 'Diferencia',
      // Tone and sign are taken from the same verdict, not from the raw number, so the colour and
      // the symbol cannot disagree.
      tono: (corte) => TONOS[veredictoDelCorte(corte)],
      celda: (corte) => (
        <strong>
          {SIGNOS[veredictoDelCorte(corte)]}
          {formatearPesos(Math.abs(corte.diferencia))}
        </strong>
      ),
    },
    {
      titulo: 'Acciones',
      sinTitulo: true,
      lado: 'izquierda',
      // A cut marked bloqueado can still be viewed and printed; only the correction goes away.
      celda: (corte) => (
        <>
          <Boton tipo="renglon" onClick={() => setAbierto(corte)}>
            Ver
          </Boton>
          <BotonImprimirCorte corte={corte} chico />
          {!corte.bloqueado && (
            <Boton tipo="renglon-discreto" onClick={() => setPorCorregir(corte)}>
              Corregir
            </Boton>
          )}
        </>
      ),
    },
  ];
  return (
    <section className="fc-historial">
      <header>
        <h3>Cortes anteriores</h3>
        <small>Cada apertura cierra por separado: dos aperturas el mismo día son dos renglones.</small>
      </header>
      {cortes.length === 0 ? (
        <p className="card fc-nota">
          Al cerrar la caja se guarda un corte con lo vendido, lo esperado, lo contado y la diferencia.
        </p>
      ) : (
        <Tabla
          nombre="Cortes anteriores"
          columnas={columnas}
          filas={todos ? cortes : cortes.slice(0, CORTES_POR_PAGINA)}
          clave={({ id }) => id}
        />
      )}
      {cortes.length > CORTES_POR_PAGINA && (
        <Boton tipo="discreto" onClick={() => setTodos(!todos)}>
          {todos ? 'Ver solo los últimos' : `Ver los ${cortes.length} cortes`}
        </Boton>
      )}
      <DetalleDeCorte corte={abierto} onClose={() => setAbierto(null)} />
      <DialogoCorregirArqueo
        corte={porCorregir}
        onClose={() => setPorCorregir(null)}
        onOk={(monto, motivo) => porCorregir && corregirConteo(porCorregir.id, monto, motivo)}
      />
    </section>
  );
}

function Contado({ corte: { contado, conteos, ciego } }: { corte: Corte }) {
  // The list holds the first count plus one entry per correction, so three entries read "corregido
  // 2×". A missing list counts as one entry and gives 0; an empty one gives -1, which the > 0 test
  // hides as well.
  const correcciones = (conteos?.length ?? 1) - 1;
  return (
    <>
      {formatearPesos(contado)}
      {correcciones > 0 && <small>corregido {correcciones}×</small>}
      {ciego && <small>contado a ciegas</small>}
    </>
  );
}
