import { useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Corte } from '../../../../base/tipos/caja.ts';
import { veredictoDelCorte } from '../../../../reglas/caja/cierre.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import { BotonImprimirCorte } from '../../../temas/caja/BotonImprimirCorte.tsx';
import { DetalleDeCorte } from '../../../temas/caja/DetalleDeCorte.tsx';
import { DialogoCorregirConteo } from '../../../temas/caja/DialogoCorregirConteo.tsx';
import { LlegoDespues } from '../../../temas/caja/LlegoDespues.tsx';
import { diaDelCorte, horarioDelCorte } from '../../../temas/caja/textosDelCorte.ts';
import './CortesAnteriores.css';

const CORTES_POR_PAGINA = 7;

export function CortesAnteriores() {
  const { cortes, corregirConteo } = useStore((t) => ({
    cortes: t.cortes,
    corregirConteo: t.corregirConteo,
  }));
  const [abierto, setAbierto] = useState<Corte | null>(null);
  const [porCorregir, setPorCorregir] = useState<Corte | null>(null);
  const [todos, setTodos] = useState(false);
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
        <div className="tabla-panel">
          <table className="table">
            <thead>
              <tr>
                <th>Cuándo</th>
                <th>Quién</th>
                <th>Vendido</th>
                <th>Esperado</th>
                <th>Contado</th>
                <th>Diferencia</th>
                <th aria-label="Acciones" />
              </tr>
            </thead>
            <tbody>
              {(todos ? cortes : cortes.slice(0, CORTES_POR_PAGINA)).map((corte, i) => (
                <RenglonDeCorte
                  key={corte.id}
                  corte={corte}
                  reciente={i < CORTES_POR_PAGINA}
                  alVer={() => setAbierto(corte)}
                  alCorregir={() => setPorCorregir(corte)}
                />
              ))}
            </tbody>
          </table>
        </div>
      )}
      {cortes.length > CORTES_POR_PAGINA && (
        <Boton tipo="discreto" onClick={() => setTodos(!todos)}>
          {todos ? 'Ver solo los últimos' : `Ver los ${cortes.length} cortes`}
        </Boton>
      )}
      <DetalleDeCorte corte={abierto} onClose={() => setAbierto(null)} />
      <DialogoCorregirConteo
        corte={porCorregir}
        onClose={() => setPorCorregir(null)}
        onOk={(monto, motivo) => porCorregir && corregirConteo(porCorregir.id, monto, motivo)}
      />
    </section>
  );
}

interface PropiedadesDeRenglon {
  corte: Corte;
  /** Todavía puede llegarle algo de una computadora sin internet. */
  reciente: boolean;
  alVer: () => void;
  alCorregir: () => void;
}

function RenglonDeCorte({ corte, reciente, alVer, alCorregir }: PropiedadesDeRenglon) {
  const { empleado, vendido, esperado, contado, diferencia, ciego, bloqueado } = corte;
  const correcciones = (corte.conteos?.length ?? 1) - 1;
  const signo = { cuadra: '', falta: '− ', sobra: '+ ' }[veredictoDelCorte(corte)];
  return (
    <tr>
      <td>
        <strong>{diaDelCorte(corte)}</strong>
        <small>{horarioDelCorte(corte)}</small>
      </td>
      <td>{empleado}</td>
      <td>
        {formatearPesos(vendido)}
        {reciente && <LlegoDespues corte={corte} />}
      </td>
      <td>{formatearPesos(esperado)}</td>
      <td>
        {formatearPesos(contado)}
        {correcciones > 0 && <small>corregido {correcciones}×</small>}
        {ciego && <small>contado a ciegas</small>}
      </td>
      <td data-veredicto={veredictoDelCorte(corte)}>
        {signo}
        {formatearPesos(Math.abs(diferencia))}
      </td>
      <td>
        <Boton tipo="renglon" onClick={alVer}>
          Ver
        </Boton>
        <BotonImprimirCorte corte={corte} chico />
        {!bloqueado && (
          <Boton tipo="renglon-discreto" onClick={alCorregir}>
            Corregir
          </Boton>
        )}
      </td>
    </tr>
  );
}
