import { useEffect, useState } from 'react';
import { useTiendaAhora } from '../../state/publicar/useStore.tsx';
import { useValorVivo } from '../../state/valorVivo.ts';
import { ejecutarConsulta } from '../retrato/consultas.ts';
import { resumenParaIA } from '../retrato/resumenParaIA.ts';
import { crearConversacion, type MediosDeConversacion } from './conversacion.ts';
import { anotarUsoIA } from './usoIA.ts';

/** La conversación del panel; termina cuando el panel se quita. `despachar` es siempre la primera que se le dio. */
export function useChatAsistente(despachar: MediosDeConversacion['despachar']) {
  const tienda = useTiendaAhora();
  const [{ estado, terminar, ...acciones }] = useState(() =>
    crearConversacion({
      despachar,
      leerResumen: (pregunta) => resumenParaIA(tienda, pregunta),
      consultar: ({ nombre, argumentos }) => ejecutarConsulta(nombre, argumentos, tienda()),
      longitud: () => tienda().config.ia.longitud,
      anotarUso: (costo) => anotarUsoIA('texto', costo, tienda().config.ia.telemetria !== false),
    }),
  );
  useEffect(() => terminar, [terminar]);
  return { ...useValorVivo(estado), ...acciones };
}
