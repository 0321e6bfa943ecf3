/*
 * Draws every sample piece for a chosen amount of data, each in a panel titled by rotuloDePieza.
 * The chips change the amount and the discreet mode, and both feed the same grid, so one touch
 * redraws all the panels.
 */
import { useState } from 'react';
import { OCULTO } from '../../base/formatos.ts';
import { PiezaDibujada } from '../compartido/mesa/vistas/VistaPieza.tsx';
import { rotuloDePieza } from '../compartido/mesa/vistas/vistasPieza.tsx';
import { CANTIDADES, type Cantidad, piezasDeMuestra } from '../compartido/pruebas/piezasCalculadas.datos.ts';
import { ChipDeOpcion } from '../componentes/controles/Opciones.tsx';
import { Panel } from '../componentes/datos/Panel.tsx';

/**
 * Read once when the module loads, so a later change of the address has no effect until a reload.
 * Without the parameter it is null, and the page starts with 'varios'.
 */
const PEDIDA = new URLSearchParams(location.search).get('datos') as Cantidad | null;

/** Todas las gráficas y listas de los reportes: `?piezas=graficas`, y `&datos=muchos` para empezar con otros. */
export function Graficas() {
  const [cantidad, setCantidad] = useState<Cantidad>(PEDIDA ?? 'varios');
  // Reaches each piece twice: as a flag, and through oculta, which swaps a value for OCULTO while
  // it is on.
  const [discreto, setDiscreto] = useState(false);
  return (
    <>
      <div className="pz-fila">
        {CANTIDADES.map((una) => (
          <ChipDeOpcion key={una} elegido={una === cantidad} onClick={() => setCantidad(una)}>
            {una}
          </ChipDeOpcion>
        ))}
        <ChipDeOpcion elegido={discreto} onClick={() => setDiscreto(!discreto)}>
          Modo discreto
        </ChipDeOpcion>
      </div>
      <div className="pz-columnas">
        {piezasDeMuestra(cantidad).map((datos) => (
          <Panel
            key={`${datos.tipo}-${datos.vista}`}
            titulo={rotuloDePieza(datos)}
            accion={<small>{[datos.tipo, datos.vista].filter(Boolean).join(' · ')}</small>}
          >
            <PiezaDibujada
              datos={datos}
              discreto={discreto}
              oculta={(valor) => (discreto ? OCULTO : valor)}
            />
          </Panel>
        ))}
      </div>
    </>
  );
}
