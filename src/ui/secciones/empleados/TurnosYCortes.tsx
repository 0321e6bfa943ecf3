/*
 * Shows the till closings filtered by person and by range, with a footer of totals. Both filters
 * are local state and are applied together on each render to the closings in the store. The table
 * and the totals receive the same filtered array, so the footer adds up exactly the rows shown;
 * when none are left, an explanation replaces both.
 */
import { useState } from 'react';
import { sumarPesos } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { Corte } from '../../../base/tipos/caja.ts';
import { corteEsDe } from '../../../reglas/accesos/deQuien.ts';
import { desdeInicio, inicioDeRango, type RangoDeEquipo } from '../../../reglas/accesos/rangos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { DiferenciaDeCorte } from '../../compartido/caja/DiferenciaDeCorte.tsx';
import { TablaTurnos } from '../../compartido/caja/TablaTurnos.tsx';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Chips } from '../../componentes/controles/Opciones.tsx';
import { Panel } from '../../componentes/datos/Panel.tsx';
import { Vacio } from '../../componentes/datos/Vacio.tsx';
import { IconCash } from '../../componentes/iconos/iconos.ts';
import { SelectorDeRango } from './SelectorDeRango.tsx';

/**
 * Id of the chip that stands for no one in particular. It must not match the id of an access, or
 * that person would be picked instead.
 */
const TODOS = '';

export function TurnosYCortes() {
  const { accesos, cortes } = useStore((t) => ({ accesos: t.accesos, cortes: t.cortes }));
  const [quien, setQuien] = useState(TODOS);
  const [rango, setRango] = useState<RangoDeEquipo>('7');
  const inicio = inicioDeRango(rango, useAhora());
  const persona = accesos.find(({ id }) => id === quien);
  // A shift belongs to the range by its closing time, hasta, so one opened before the range began
  // is included if it closed within it.
  const vistos = cortes.filter(
    (corte) => desdeInicio(corte.hasta, inicio) && (!persona || corteEsDe(corte, persona)),
  );
  return (
    <>
      <div className="eq-filtros">
        <Chips
          nombre="De quién"
          opciones={[
            { id: TODOS, titulo: 'Todos' },
            ...accesos.map(({ id, nombre }) => ({ id, titulo: nombre.split(' ')[0]! })),
          ]}
          elegida={persona ? quien : TODOS}
          alElegir={setQuien}
        />
        <SelectorDeRango rango={rango} setRango={setRango} />
      </div>
      {vistos.length === 0 ? (
        <Vacio icon={<IconCash />} title="No hay cortes en este rango">
          Cada vez que alguien cierre la caja aparecerá aquí su turno: a qué hora abrió y cerró, con cuánto, y
          si cuadró.
        </Vacio>
      ) : (
        <Panel alRas pie={<Totales cortes={vistos} />}>
          <TablaTurnos cortes={vistos} sinMarco />
        </Panel>
      )}
    </>
  );
}

/**
 * Adds one figure across the closings given, with the callback choosing which. A closing without a
 * diferencia counts as zero in the difference: -50, none and 20 give -30. Shortages and surpluses
 * therefore offset each other here.
 */
function Totales({ cortes }: { cortes: readonly Corte[] }) {
  const total = (cifra: (corte: Corte) => number) => sumarPesos(cortes.map(cifra));
  return (
    <div className="eq-totales">
      <span>{contarCon(cortes.length, 'corte')}</span>
      <span>
        Vendido <strong>{formatearPesos(total(({ vendido }) => vendido))}</strong>
      </span>
      <span>
        Salidas <strong>{formatearPesos(total(({ salidas }) => salidas))}</strong>
      </span>
      <span>
        Descuadre <DiferenciaDeCorte diferencia={total(({ diferencia }) => diferencia ?? 0)} />
      </span>
    </div>
  );
}
