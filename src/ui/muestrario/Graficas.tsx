import { useState } from 'react';
import { OCULTO } from '../../base/formatos.ts';
import { ChipDeOpcion } from '../piezas/controles/Opciones.tsx';
import { Panel } from '../piezas/datos/Panel.tsx';
import { PiezaDibujada } from '../temas/mesa/vistas/VistaPieza.tsx';
import { rotuloDePieza } from '../temas/mesa/vistas/vistasPieza.tsx';
import { CANTIDADES, type Cantidad, piezasDeMuestra } from '../temas/pruebas/piezasCalculadas.datos.ts';

const PEDIDA = new URLSearchParams(location.search).get('datos') as Cantidad | null;

/** Todas las gráficas y listas de los reportes: `?piezas=graficas`, y `&datos=muchos` para empezar con otros. */
export function Graficas() {
  const [cantidad, setCantidad] = useState<Cantidad>(PEDIDA ?? 'varios');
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
