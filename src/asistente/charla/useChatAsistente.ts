import { useEffect, useState } from 'react';
import { adelantarBusqueda } from '../../reglas/palabras/resolverEntidad.ts';
import { conDescansos } from '../../state/conDescansos.ts';
import { enTiempoLibre } from '../../state/enTiempoLibre.ts';
import { useTiendaAhora } from '../../state/publicar/useStore.tsx';
import { ejecutarConsulta } from '../retrato/consultas.ts';
import { esperarLasCifras } from '../retrato/momento.ts';
import { resumenParaIA } from '../retrato/resumenParaIA.ts';
import { type Conversacion, crearConversacion, type MediosDeConversacion } from './conversacion.ts';
import { anotarUsoIA } from './usoIA.ts';

/**
 * La conversación del panel; termina cuando el panel se quita. Quien la usa no se repinta con ella: cada parte mira lo
 * suyo en `estado`. `despachar` es siempre la primera que se le dio.
 */
export function useChatAsistente(despachar: MediosDeConversacion['despachar']): Conversacion {
  const tienda = useTiendaAhora();
  const [charla] = useState(() =>
    crearConversacion({
      despachar,
      leerResumen: async (pregunta) =>
        (await esperarLasCifras(tienda)) ? resumenParaIA(tienda, pregunta) : null,
      consultar: ({ nombre, argumentos }) => ejecutarConsulta(nombre, argumentos, tienda()),
      mientrasContesta: (pregunta) =>
        void enTiempoLibre(() => void conDescansos(adelantarBusqueda(tienda().productos, pregunta))),
      longitud: () => tienda().config.ia.longitud,
      anotarUso: (costo) => anotarUsoIA('texto', costo, tienda().config.ia.telemetria !== false),
    }),
  );
  useEffect(() => charla.terminar, [charla]);
  return charla;
}
